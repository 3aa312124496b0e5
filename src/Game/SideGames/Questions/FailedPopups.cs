namespace Quillet.Game.SideGames;

/// <summary>A level is lost: give it up, or pay and play on.</summary>
public abstract class LostPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override PopupAnswer LeftAnswer => new(Theme.Blue, GetText(95049));
    public override PopupAnswer RightAnswer => new(Theme.Green, GetText(95050), Run.PlayOnPrice);

    public override void OnClickLeftBtn() => Run.Leave();
    public override void OnClickRightBtn() => PayAndPlayOn();
}

/// <summary>On a map that rolls back, giving up costs the way since the last gift.</summary>
public abstract class RollBackPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Description => Hub.NeedRollBack ? string.Format(GetText(95013), Run.Level) : Question;
    public override string Hint => Hub.NeedRollBack ? string.Format(GetText(95136), Hub.CurCheckLevel) : "";
    public override PopupAnswer LeftAnswer => base.LeftAnswer with { Text = GetText(Hub.NeedRollBack ? 95015 : 95049) };
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(Hub.NeedRollBack ? 95016 : 95050), Blinks = true };

    protected abstract string Question { get; }
}

public sealed class NormalFailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => GetText(95127);
    protected override string Question => GetText(95129);
}

/// <summary>Pairs are dealt anew where tiles only go back.</summary>
public sealed class FailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    private const int Pairs = 2;

    private static bool IsPairs => Hub.PlayMode == Pairs;

    public override string Title => GetText(95128);
    public override string Description => IsPairs ? GetText(95130) : base.Description;
    public override PopupAnswer RightAnswer => IsPairs ? base.RightAnswer with { Text = GetText(95081) } : base.RightAnswer;
    protected override string Question => GetText(95048);
}

/// <summary>No pair is free, but a magnet finds one.</summary>
public sealed class UseMagnetPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(95128);
    public override string Description => GetText(95131);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(95083) };
}

public sealed class Tile3DPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(95127);
    public override string Description => GetText(Hub.UseProp ? 95133 : 95132);
}

public sealed class Tile3DTimeupPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(95011);
    public override string Description => GetText(95048);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(95095) };
}

/// <summary>No game asks it yet, so its second button is off.</summary>
public sealed class Jam3DFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(95127);
    public override string Description => GetText(95126);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Tone = Theme.Grey };
}

/// <summary>The level begins anew, for the next heart, or for coins where it was passed before.</summary>
public sealed class RepeatPlayPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => GetText(95066);
    public override string Description => GetText(Run.IsReplay ? 95068 : 95067);
    public override PopupAnswer LeftAnswer => new(Theme.Green, GetText(95062), Run.PlayOnPrice);
    public override PopupAnswer RightAnswer => new(Theme.Blue, GetText(95061));

    public override void OnClickLeftBtn() => PayAndPlayOn();
    public override void OnClickRightBtn() => Run.Leave();
}

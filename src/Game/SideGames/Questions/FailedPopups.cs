namespace Quillet.Game.SideGames;

/// <summary>The base class of the questions after a loss: does the player give up, or pay to go on?</summary>
public abstract class LostPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override PopupAnswer LeftAnswer => new(Theme.Blue, GetText(95049));
    public override PopupAnswer RightAnswer => new(Theme.Green, GetText(95050), Run.PlayOnPrice);

    public override void OnClickLeftBtn() => Run.Leave();
    public override void OnClickRightBtn() => PayAndPlayOn();
}

/// <summary>A question after a loss that has another text on maps where giving up sends the player back to the last gift.</summary>
public abstract class RollBackPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Description => Hub.NeedRollBack ? string.Format(GetText(95013), Run.Level) : NormalDescription;
    public override string Hint => Hub.NeedRollBack ? string.Format(GetText(95136), Hub.CurCheckLevel) : "";
    public override PopupAnswer LeftAnswer => base.LeftAnswer with { Text = GetText(Hub.NeedRollBack ? 95015 : 95049) };
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(Hub.NeedRollBack ? 95016 : 95050), IsPulsing = true };

    /// <summary>The description on all other maps.</summary>
    protected abstract string NormalDescription { get; }
}

public sealed class NormalFailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => GetText(95127);
    protected override string NormalDescription => GetText(95129);
}

/// <summary>The question after a lost tile game or game of pairs, where going on costs coins.</summary>
public sealed class FailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    /// <summary>The <see cref="SideGame.PlayMode"/> of the game of pairs.</summary>
    private const int PairsMode = 2;

    private static bool IsPairs => Hub.PlayMode == PairsMode;

    public override string Title => GetText(95128);
    public override string Description => IsPairs ? GetText(95130) : base.Description;
    public override PopupAnswer RightAnswer => IsPairs ? base.RightAnswer with { Text = GetText(95081) } : base.RightAnswer;
    protected override string NormalDescription => GetText(95048);
}

/// <summary>The question after a game of pairs in which no pair can be taken. The player can go on with a magnet.</summary>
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

/// <summary>No game uses this question yet, so its second button is disabled.</summary>
public sealed class Jam3DFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(95127);
    public override string Description => GetText(95126);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Tone = Theme.Grey };
}

/// <summary>Offers to restart a lost level for a heart. A replay costs coins instead.</summary>
public sealed class RepeatPlayPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => GetText(95066);
    public override string Description => GetText(Run.IsReplay ? 95068 : 95067);
    public override PopupAnswer LeftAnswer => new(Theme.Green, GetText(95062), Run.PlayOnPrice);
    public override PopupAnswer RightAnswer => new(Theme.Blue, GetText(95061));

    public override void OnClickLeftBtn() => PayAndPlayOn();
    public override void OnClickRightBtn() => Run.Leave();
}

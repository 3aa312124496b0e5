namespace Quillet.Game.SideGames;

/// <summary>A level is lost: give it up, or pay and play on.</summary>
public abstract class LostPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override PopupAnswer Left => new(Theme.Blue, Text(95049));
    public override PopupAnswer Right => new(Theme.Green, Text(95050), Run.Price);

    public override void OnClickLeftBtn() => Run.Leave();
    public override void OnClickRightBtn() => GoOn();
}

/// <summary>On a map that rolls back, giving up costs the way since the last gift.</summary>
public abstract class RollBackPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Describe => Hub.NeedRollBack ? string.Format(Text(95013), Run.Level) : Question;
    public override string Hint => Hub.NeedRollBack ? string.Format(Text(95136), Hub.CurCheckLevel) : "";
    public override PopupAnswer Left => base.Left with { Text = Text(Hub.NeedRollBack ? 95015 : 95049) };
    public override PopupAnswer Right => base.Right with { Text = Text(Hub.NeedRollBack ? 95016 : 95050), Blinks = true };

    protected abstract string Question { get; }
}

public sealed class NormalFailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => Text(95127);
    protected override string Question => Text(95129);
}

/// <summary>Pairs are dealt anew where tiles only go back.</summary>
public sealed class FailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    private const int Pairs = 2;

    private static bool IsPairs => Hub.PlayMode == Pairs;

    public override string Title => Text(95128);
    public override string Describe => IsPairs ? Text(95130) : base.Describe;
    public override PopupAnswer Right => IsPairs ? base.Right with { Text = Text(95081) } : base.Right;
    protected override string Question => Text(95048);
}

/// <summary>No pair is free, but a magnet finds one.</summary>
public sealed class UseMagnetPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => Text(95128);
    public override string Describe => Text(95131);
    public override PopupAnswer Right => base.Right with { Text = Text(95083) };
}

public sealed class Tile3DPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => Text(95127);
    public override string Describe => Text(Hub.UseProp ? 95133 : 95132);
}

public sealed class Tile3DTimeupPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => Text(95011);
    public override string Describe => Text(95048);
    public override PopupAnswer Right => base.Right with { Text = Text(95095) };
}

/// <summary>No game asks it yet, so its second button is off.</summary>
public sealed class Jam3DFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => Text(95127);
    public override string Describe => Text(95126);
    public override PopupAnswer Right => base.Right with { Tone = Theme.Grey };
}

/// <summary>The level begins anew, for the next heart, or for coins where it was passed before.</summary>
public sealed class RepeatPlayPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => Text(95066);
    public override string Describe => Text(Run.IsReplay ? 95068 : 95067);
    public override PopupAnswer Left => new(Theme.Green, Text(95062), Run.Price);
    public override PopupAnswer Right => new(Theme.Blue, Text(95061));

    public override void OnClickLeftBtn() => GoOn();
    public override void OnClickRightBtn() => Run.Leave();
}

namespace Quillet.Game.SideGames;

/// <summary>The base class of the questions after a lost level. The player can give up, or pay to continue.</summary>
public abstract class LostPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override PopupAnswer LeftAnswer => new(Theme.Blue, GetText(TextId.GiveUp));
    public override PopupAnswer RightAnswer => new(Theme.Green, GetText(TextId.Continue), LevelRun.PlayOnPrice);

    public override void OnClickLeftBtn() => LevelRun.Leave();
    public override void OnClickRightBtn() => PayAndPlayOn();
}

/// <summary>A question after a lost level. Its text is different on maps where the player has to go back after giving up.</summary>
public abstract class RollBackPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Description =>
        SendsBack ? string.Format(GetText(TextId.ContinueWithLevel), LevelRun.Level) : NormalDescription;

    public override string Hint => SendsBack ? string.Format(GetText(TextId.FlyBackToLevel), Hub.CurCheckLevel) : "";

    public override PopupAnswer LeftAnswer =>
        base.LeftAnswer with { Text = GetText(SendsBack ? TextId.GiveUpAndFlyBack : TextId.GiveUp) };

    public override PopupAnswer RightAnswer =>
        base.RightAnswer with { Text = GetText(SendsBack ? TextId.ContinueOnMap : TextId.Continue), IsPulsing = true };

    /// <summary>The text for maps where the player doesn't have to go back after giving up.</summary>
    protected abstract string NormalDescription { get; }

    private static bool SendsBack => Hub.NeedRollBack;
}

/// <summary>The question after a lost tile game that the player can continue with a helper, such as undo.</summary>
public sealed class NormalFailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    protected override string NormalDescription => GetText(TextId.TakeBackSomeTiles);
}

/// <summary>The question after a lost game that the player can continue for coins.</summary>
public class FailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => GetText(TextId.SoClose);
    protected override string NormalDescription => GetText(TextId.ContinueFromHere);
}

/// <summary>The question after a lost game of pairs in which the player can pay coins to shuffle the tiles.</summary>
public sealed class PairsFailedPopup(UITileSlotFullParam param) : FailedPopup(param)
{
    public override string Description => GetText(TextId.ShuffleTiles);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.Shuffle) };
}

/// <summary>The question after a lost game of pairs that the player can continue with a magnet.</summary>
public sealed class UseMagnetPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.SoClose);
    public override string Description => GetText(TextId.MagnetFindsMatch);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.UseMagnet) };
}

/// <summary>The question after a lost bowl game, if the tray is full.</summary>
public sealed class Tile3DPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    public override string Description => GetText(Hub.UseProp ? TextId.TakeBackLastTile : TextId.ClearTheTray);
}

/// <summary>The question after a lost bowl game, if the time is up.</summary>
public sealed class Tile3DTimeupPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.TimeIsUp);
    public override string Description => GetText(TextId.ContinueFromHere);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.MoreTime) };
}

/// <summary>A question for a game that doesn't exist yet. Its second button is disabled.</summary>
public sealed class Jam3DFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    public override string Description => GetText(TextId.SwapSomeTiles);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Tone = Theme.Grey };
}

/// <summary>
/// The question after a lost memory game. The player can try the level again for a heart. If they had already won it before, they pay coins instead.
/// </summary>
public sealed class RepeatPlayPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => GetText(TextId.WantToPlayAgain);
    public override string Description => GetText(LevelRun.IsReplay ? TextId.RestartCostsCoins : TextId.RestartCostsHeart);
    public override PopupAnswer LeftAnswer => new(Theme.Green, GetText(TextId.PlayAgain), LevelRun.PlayOnPrice);
    public override PopupAnswer RightAnswer => new(Theme.Blue, GetText(TextId.GiveUpLevel));

    public override void OnClickLeftBtn() => PayAndPlayOn();
    public override void OnClickRightBtn() => LevelRun.Leave();
}

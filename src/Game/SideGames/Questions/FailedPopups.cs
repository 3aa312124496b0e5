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

/// <summary>Offers to continue a lost tile game with a helper, such as undo.</summary>
public sealed class NormalFailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    protected override string NormalDescription => GetText(TextId.TakeBackSomeTiles);
}

/// <summary>Offers to continue a lost game for coins.</summary>
public class FailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => GetText(TextId.SoClose);
    protected override string NormalDescription => GetText(TextId.ContinueFromHere);
}

/// <summary>Offers to shuffle the tiles of a lost game of pairs for coins.</summary>
public sealed class PairsFailedPopup(UITileSlotFullParam param) : FailedPopup(param)
{
    public override string Description => GetText(TextId.ShuffleTiles);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.Shuffle) };
}

/// <summary>Offers to continue a lost game of pairs with a magnet.</summary>
public sealed class UseMagnetPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.SoClose);
    public override string Description => GetText(TextId.MagnetFindsMatch);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.UseMagnet) };
}

/// <summary>Offers to continue a bowl game that was lost because the tray is full.</summary>
public sealed class Tile3DPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    public override string Description => GetText(Hub.UseProp ? TextId.TakeBackLastTile : TextId.ClearTheTray);
}

/// <summary>Offers to continue a bowl game that was lost because the time is up.</summary>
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

/// <summary>Offers to try a lost memory game again for a heart. If the player had already won the level before, the price is in coins.</summary>
public sealed class RepeatPlayPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override string Title => GetText(TextId.WantToPlayAgain);
    public override string Description => GetText(LevelRun.IsReplay ? TextId.RestartCostsCoins : TextId.RestartCostsHeart);
    public override PopupAnswer LeftAnswer => new(Theme.Green, GetText(TextId.PlayAgain), LevelRun.PlayOnPrice);
    public override PopupAnswer RightAnswer => new(Theme.Blue, GetText(TextId.GiveUpLevel));

    public override void OnClickLeftBtn() => PayAndPlayOn();
    public override void OnClickRightBtn() => LevelRun.Leave();
}

namespace Quillet.Game.SideGames;

/// <summary>The base class of the questions after a loss: does the player give up, or pay to go on?</summary>
public abstract class LostPopup(UITileSlotFullParam param) : PopupBase(param)
{
    public override PopupAnswer LeftAnswer => new(Theme.Blue, GetText(TextId.GiveUp));
    public override PopupAnswer RightAnswer => new(Theme.Green, GetText(TextId.Continue), LevelRun.PlayOnPrice);

    public override void OnClickLeftBtn() => LevelRun.Leave();
    public override void OnClickRightBtn() => PayAndPlayOn();
}

/// <summary>A question after a loss that has another text on maps where giving up sends the player back to the last gift.</summary>
public abstract class RollBackPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Description => SendsBack ? string.Format(GetText(TextId.ContinueWithLevel), LevelRun.Level) : NormalDescription;
    public override string Hint => SendsBack ? string.Format(GetText(TextId.FlyBackToLevel), Hub.CurCheckLevel) : "";
    public override PopupAnswer LeftAnswer => base.LeftAnswer with { Text = GetText(SendsBack ? TextId.GiveUpAndFlyBack : TextId.GiveUp) };
    public override PopupAnswer RightAnswer =>
        base.RightAnswer with { Text = GetText(SendsBack ? TextId.ContinueOnMap : TextId.Continue), IsPulsing = true };

    /// <summary>The description on maps where the player keeps the progress after a loss.</summary>
    protected abstract string NormalDescription { get; }

    private static bool SendsBack => Hub.NeedRollBack;
}

/// <summary>The question after a lost tile game, if the player has to pay with a helper such as undo to go on.</summary>
public sealed class NormalFailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    protected override string NormalDescription => GetText(TextId.TakeBackSomeTiles);
}

/// <summary>The question after a lost tile game or game of pairs, if the player has to pay coins to go on.</summary>
public sealed class FailedPopup(UITileSlotFullParam param) : RollBackPopup(param)
{
    private static bool IsPairs => Hub.PlayMode == SideGameId.Pairs;

    public override string Title => GetText(TextId.SoClose);
    public override string Description => IsPairs ? GetText(TextId.ShuffleTiles) : base.Description;
    public override PopupAnswer RightAnswer => IsPairs ? base.RightAnswer with { Text = GetText(TextId.Shuffle) } : base.RightAnswer;
    protected override string NormalDescription => GetText(TextId.ContinueFromHere);
}

/// <summary>The question after a game of pairs in which no pair can be taken. The player can go on with a magnet.</summary>
public sealed class UseMagnetPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.SoClose);
    public override string Description => GetText(TextId.MagnetFindsMatch);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.UseMagnet) };
}

/// <summary>The question after a bowl game in which the tray is full.</summary>
public sealed class Tile3DPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    public override string Description => GetText(Hub.UseProp ? TextId.TakeBackLastTile : TextId.ClearTheTray);
}

/// <summary>The question after a bowl game in which the time is up.</summary>
public sealed class Tile3DTimeupPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.TimeIsUp);
    public override string Description => GetText(TextId.ContinueFromHere);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Text = GetText(TextId.MoreTime) };
}

/// <summary>No game uses this question yet, so its second button is disabled.</summary>
public sealed class Jam3DFailedPopup(UITileSlotFullParam param) : LostPopup(param)
{
    public override string Title => GetText(TextId.NoMoreRoom);
    public override string Description => GetText(TextId.SwapSomeTiles);
    public override PopupAnswer RightAnswer => base.RightAnswer with { Tone = Theme.Grey };
}

/// <summary>
/// The question after a lost memory game. The player can restart the level for a heart, or for coins if it was already won before.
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

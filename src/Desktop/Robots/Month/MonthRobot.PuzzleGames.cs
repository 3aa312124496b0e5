using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Plays the puzzle game of the week.
internal partial class MonthRobot
{
    /// <summary>The robot loses one in five levels of the puzzle games on purpose.</summary>
    private const int LossRate = 5;

    /// <summary>The robot only pays to continue a lost level if it owns at least three times the price.</summary>
    private const int MinPricesOwned = 3;

    private readonly Dictionary<string, PuzzleRobot> puzzleRobots = [];

    private static PageBase? Page => PageManager.Instance?.Current is { isOpened: true } page && !Stage.Input.IsLocked ? page : null;

    /// <summary>Plays the current level of the puzzle game, or taps the button that continues from the open page.</summary>
    private IEnumerator<Wait> MoveInPuzzleGame()
    {
        if (PuzzleRobot.ActiveRun is { } run) yield return Wait.For(PlayLevel(run));
        else if (Page is UITileSlotFull offer)
        {
            var answer = ShouldPlayOn(PuzzleGames.CurrentRun!) ? "RightBtn" : "LeftBtn";
            yield return Wait.For(Tap(offer.Node.FindDeep(answer)!));
        }
        else if (Page is UITileGameStart islands && PageManager.Instance!.Guide is null)
        {
            // Wait, because a gift may open by itself.
            yield return Wait.Seconds(1);
            if (Page != islands || PageManager.Instance.Guide is not null || PuzzleGames.CheckPointGifts().Count > 0) yield break;
            if (HasFinishedOtherGame) yield return Wait.For(Press(Key.Escape));
            else yield return Wait.For(Tap(islands.Node.FindDeep("Play")!));
        }
        else if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
        else if (Page is not null and not LevelPage) yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.4f);
    }

    /// <summary>Whether the robot should pay to continue a lost level. This costs coins or a prop (an item such as undo).</summary>
    private static bool ShouldPlayOn(LevelRun run)
    {
        var price = run.PlayOnPrice;
        var minCount = price.rewardCount * (price.rewardId == TileGamePropId.Quillet_Coin ? MinPricesOwned : 1);
        return run.CanPlayOn && TilePropManager.Instance.GetPropCount(price.rewardId) >= minCount;
    }

    /// <summary>Plays a level with the robot that is made for this game. That robot always wins, so some levels are lost by code instead.</summary>
    private IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        var game = SideGame.Current!.Name;
        if (!puzzleRobots.TryGetValue(game, out var player))
        {
            player = (PuzzleRobot)RobotFactory.Create($"{game}:1");
            puzzleRobots[game] = player;
        }
        if (run.PlayTime < 1 && RollOneIn(LossRate)) run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        else yield return Wait.For(AsHelper(player).PlayLevel(run));
        if (!run.IsPlaying && !run.CanPlayOn) day.CountOtherLevel();
        yield return Wait.Seconds(0.5f);
    }
}

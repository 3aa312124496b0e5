using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// The other games, of which the robot plays one a day besides the word game. The weekday decides which, but the Halloween nights come first.
internal partial class MonthRobot
{
    protected const string Journey = "journey", Gardens = "gardens", Puzzle = "puzzle", Nights = "nights", Postcards = "postcards",
        Friends = "friends", Tournament = "tournament";

    /// <summary>The robot loses one in this many levels of the puzzle games.</summary>
    private const int LossRate = 5;

    /// <summary>The robot only pays to continue a lost level if it owns at least this many times the price.</summary>
    private const int MinPricesOwned = 3;

    public static readonly string[] OtherGames = [Journey, Gardens, Puzzle, Nights, Postcards, Friends, Tournament];

    private readonly Dictionary<string, PuzzleRobot> puzzleRobots = [];
    private readonly PostcardsRobot postcardsRobot = new("");

    /// <summary>The other games that were played today.</summary>
    protected readonly HashSet<string> playedToday = [];

    /// <summary>Whether the robot was on the map of the gardens or of the nights today.</summary>
    private bool hasVisitedButterflyMap;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static PageBase? Page => PageManager.Instance?.Current is { isOpened: true } page && !Stage.Input.IsLocked ? page : null;
    private static bool IsOnHalloweenMap => Stage.Scenes.Active == SceneNames.HolidayMap;

    /// <summary>Whether the robot plays a little of every other game each day, instead of one of them.</summary>
    protected virtual bool PlaysAllGames => false;

    /// <summary>Whether the other game of the day is finished for today: it was played enough, isn't open, or no lives are left.</summary>
    private bool HasFinishedOtherGame => day.OtherGame switch
    {
        Journey => HasPlayedEnough(3) || HeartManager.Instance.Count == 0 || !Hub.IsOpen || Hub.AllLevelFinished,
        Puzzle => DailyPuzzle.IsWon(DailyPuzzle.Today),
        Nights => HasPlayedEnough(5) || !Player.BigActivitysdata.localHalloweenData.isCanPlayHalloween()
            || (Player.PlayerData.HalloweenLifeCount == 0 && hasVisitedButterflyMap),
        Postcards => HasPlayedEnough(3) || !CanPlayPostcards,
        // Lost lives are only restored on the map of the gardens.
        Gardens => HasPlayedEnough(3) || (Player.PlayerData.LifeCount == 0 && hasVisitedButterflyMap) || !IsGardenOpen,
        _ => true,
    };

    private bool HasPlayedEnough(int levels) => onlyGame == "" && day.OtherLevelCount >= (PlaysAllGames ? 1 : levels);

    private static bool IsGardenOpen => Player.LevelData.ButterflyCurrentNeedPlaySubworld is var garden
        && Player.LevelData.GetButterflyUnlockLevel(garden) < Player.ButterflyData.GetSubworld(garden)?.levelCount;

    private static bool CanPlayPostcards => Player.GoldpigData is { IsStart: true, HasPassedAll: false };
    private bool IsPlayingPostcards => day.OtherGame == Postcards && !HasFinishedOtherGame;

    /// <summary>Returns the button on the map that leads to the other game of the day, or null if that is finished.</summary>
    private Node? FindOtherGame()
    {
        var needsGame = day.OtherGame == "" || (PlaysAllGames && (HasFinishedOtherGame || FindGameButton(day.OtherGame) is null));
        if (needsGame && GetGamesOfDay().FirstOrDefault(game => !playedToday.Contains(game) && FindGameButton(game) is not null) is { } next)
        {
            day.SetOtherGame(next);
            playedToday.Add(next);
        }
        return HasFinishedOtherGame ? null : FindGameButton(day.OtherGame);
    }

    /// <summary>Returns the games for today, by preference. The first one that is open is played.</summary>
    private string[] GetGamesOfDay()
    {
        if (onlyGame != "") return [onlyGame];
        if (PlaysAllGames) return OtherGames;
        return Stage.Clock.Now.DayOfWeek switch
        {
            DayOfWeek.Tuesday or DayOfWeek.Saturday => [Nights, Gardens, Journey, Puzzle],
            DayOfWeek.Thursday => [Nights, Puzzle, Journey, Gardens],
            _ => [Nights, Postcards, Journey, Gardens, Puzzle],
        };
    }

    /// <summary>Returns the game's button on the map, or null if the game isn't open.</summary>
    private static Node? FindGameButton(string game) => game switch
    {
        Journey when Hub.CanJoinActivity => FindActiveNode("Journey"),
        Gardens when IsGardenOpen => FindActiveNode("Gardens"),
        Puzzle when DailyPuzzle.IsUnlocked => FindActiveNode("Daily"),
        Nights when HalloweenEnter.IsOpen => FindActiveNode("Halloween"),
        Postcards when CanPlayPostcards => FindActiveNode("Postcards") ?? FindActiveNode("Events"),
        _ => null,
    };

    private static Node? FindActiveNode(string name) => Stage.World.FindDeep(name) is { ActiveInHierarchy: true } node ? node : null;

    /// <summary>Starts the next level on the map of the gardens or of the nights, or goes back to the word game.</summary>
    private IEnumerator<Wait> MoveOnButterflyMap()
    {
        if (Stage.World.FindDeep("Mask") is not null) yield break;
        yield return Wait.Seconds(1.5f);
        if (CurrentDialog is not null) yield break;
        hasVisitedButterflyMap = true;
        var garden = Player.LevelData.ButterflyCurrentSubworld;
        var level = IsOnHalloweenMap
            ? Stage.World.FindDeep($"Level {Player.BigActivitysdata.localHalloweenData.playedLevel + 1}")
            : Stage.World.FindDeep($"Garden {garden + 1}")?.FindDeep($"Level {Player.LevelData.GetButterflyUnlockLevel(garden) + 1}");
        var isPlaying = day.OtherGame == (IsOnHalloweenMap ? Nights : Gardens) && !HasFinishedOtherGame;
        yield return Wait.For(Tap(isPlaying && level is not null ? level : Stage.World.FindDeep("Back")!, pause: 0.5f));
    }

    /// <summary>Continues on the map of the postcards, or leaves it once the boxes that were won are open.</summary>
    private IEnumerator<Wait> MoveOnPostcardMap()
    {
        if (IsPlayingPostcards || PostcardsRobot.Map is not { mainMask.Active: false })
            yield return Wait.For(AsHelper(postcardsRobot).ContinueOnMap());
        else yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
    }

    /// <summary>Plays the current level of the puzzle game, or does what leads on from its page.</summary>
    private IEnumerator<Wait> MoveInPuzzleGame()
    {
        if (PuzzleRobot.ActiveRun is { } run) yield return Wait.For(PlayLevel(run));
        else if (Page is UITileSlotFull offer)
        {
            var answer = ShouldPlayOn(Hub.CurrentRun!) ? "RightBtn" : "LeftBtn";
            yield return Wait.For(Tap(offer.Node.FindDeep(answer)!));
        }
        else if (Page is UITileGameStart islands && PageManager.Instance!.Guide is null)
        {
            // A gift may open by itself.
            yield return Wait.Seconds(1);
            if (Page != islands || PageManager.Instance.Guide is not null || Hub.CheckPointGifts().Count > 0) yield break;
            if (HasFinishedOtherGame) yield return Wait.For(Press(Key.Escape));
            else yield return Wait.For(Tap(islands.Node.FindDeep("Play")!));
        }
        else if (PuzzleRobot.FindContinueButton() is { } next) yield return Wait.For(Tap(next));
        else if (Page is not null and not LevelPage) yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.4f);
    }

    /// <summary>Whether to pay to continue a lost level. That costs coins or a prop.</summary>
    private static bool ShouldPlayOn(LevelRun run)
    {
        var price = run.PlayOnPrice;
        var minCount = price.rewardCount * (price.rewardId == TileGamePropId.Quillet_Coin ? MinPricesOwned : 1);
        return run.CanPlayOn && TilePropManager.Instance.GetPropCount(price.rewardId) >= minCount;
    }

    /// <summary>Lets the robot of this game play the level. These robots never lose, so some levels are lost by code.</summary>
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

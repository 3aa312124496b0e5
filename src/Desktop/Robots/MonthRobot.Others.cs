using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// The other games, of which the robot plays one a day besides the word game. The weekday decides which, but the Halloween nights come first.
internal partial class MonthRobot
{
    protected const string Journey = "journey", Gardens = "gardens", Puzzle = "puzzle", Nights = "nights", Postcards = "postcards",
        Friends = "friends", Tournament = "tournament";

    /// <summary>
    /// The robot loses one level of the puzzle games in so many. It pays to continue if it has so many times the price in coins.
    /// </summary>
    private const int LossRate = 5, MinPriceFactor = 3;

    public static readonly string[] OtherGames = [Journey, Gardens, Puzzle, Nights, Postcards, Friends, Tournament];

    private readonly Dictionary<string, PuzzleRobot> puzzleRobots = [];
    private readonly PostcardsRobot postcardsRobot = new("");

    /// <summary>The other games that were played today.</summary>
    protected readonly HashSet<string> playedToday = [];

    /// <summary>Whether the robot was on the map of the gardens or of the nights today.</summary>
    private bool hasVisitedMap;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static PageBase? Page => PageManager.Instance?.Current is { isOpened: true } page && !Stage.Input.IsLocked ? page : null;
    private static bool IsOnHalloweenMap => Stage.Scenes.Active == SceneNames.HolidayMap;

    /// <summary>Whether the robot plays a little of every other game each day, instead of one of them.</summary>
    protected virtual bool PlaysAllGames => false;

    /// <summary>Whether the other game of the day is finished for today: it was played enough, isn't open, or no lives are left.</summary>
    private bool HasPlayedOther => day.OtherGame switch
    {
        Journey => HasPlayedEnough(3) || HeartManager.Instance.Count == 0 || !Hub.IsOpen || Hub.AllLevelFinished,
        Puzzle => DailyPuzzle.IsWon(DailyPuzzle.Today),
        Nights => HasPlayedEnough(5) || !Player.BigActivitysdata.localHalloweenData.isCanPlayHalloween()
            || (Player.PlayerData.HalloweenLifeCount == 0 && hasVisitedMap),
        Postcards => HasPlayedEnough(3) || !CanTravel,
        // Lost lives are only restored on the map of the gardens.
        Gardens => HasPlayedEnough(3) || (Player.PlayerData.LifeCount == 0 && hasVisitedMap) || !IsGardenOpen,
        _ => true,
    };

    private bool HasPlayedEnough(int levels) => onlyRoom == "" && day.OtherLevelCount >= (PlaysAllGames ? 1 : levels);

    private static bool IsGardenOpen => Player.LevelData.ButterflyCurrentNeedPlaySubworld is var garden
        && Player.LevelData.GetButterflyUnlockLevel(garden) < Player.ButterflyData.GetSubworld(garden)?.levelCount;

    private static bool CanTravel => Player.GoldpigData is { IsStart: true, HasPassedAll: false };
    private bool IsTravelling => day.OtherGame == Postcards && !HasPlayedOther;

    /// <summary>Returns the button on the map that leads to the other game of the day, or null if that is finished.</summary>
    private Node? FindOtherGame()
    {
        if ((day.OtherGame == "" || (PlaysAllGames && (HasPlayedOther || FindGameButton(day.OtherGame) is null)))
            && GetGamesOfDay().FirstOrDefault(game => !playedToday.Contains(game) && FindGameButton(game) is not null) is { } next)
        {
            day.SetOtherGame(next);
            playedToday.Add(next);
        }
        return HasPlayedOther ? null : FindGameButton(day.OtherGame);
    }

    /// <summary>Returns the games for today, by preference. The first one that is open is played.</summary>
    private string[] GetGamesOfDay() => Stage.Clock.Now.DayOfWeek switch
    {
        _ when onlyRoom != "" => [onlyRoom],
        _ when PlaysAllGames => OtherGames,
        DayOfWeek.Tuesday or DayOfWeek.Saturday => [Nights, Gardens, Journey, Puzzle],
        DayOfWeek.Thursday => [Nights, Puzzle, Journey, Gardens],
        _ => [Nights, Postcards, Journey, Gardens, Puzzle],
    };

    /// <summary>Returns the game's button on the map, or null if the game isn't open.</summary>
    private static Node? FindGameButton(string game) => game switch
    {
        Journey when Hub.CanJoinActivity => FindActive("Journey"),
        Gardens when IsGardenOpen => FindActive("Gardens"),
        Puzzle when DailyPuzzle.IsUnlocked => FindActive("Daily"),
        Nights when HalloweenEnter.IsOpen => FindActive("Halloween"),
        Postcards when CanTravel => FindActive("Postcards") ?? FindActive("Events"),
        _ => null,
    };

    private static Node? FindActive(string name) => Stage.World.FindDeep(name) is { ActiveInHierarchy: true } node ? node : null;

    /// <summary>Starts the next level on the map of the gardens or of the nights, or goes back to the word game.</summary>
    private IEnumerator<Wait> MoveOnButterflyMap()
    {
        if (Stage.World.FindDeep("Mask") is not null) yield break;
        yield return Wait.Seconds(1.5f);
        if (DialogController.Instance?.Current is not null) yield break;
        hasVisitedMap = true;
        var garden = Player.LevelData.ButterflyCurrentSubworld;
        var level = IsOnHalloweenMap
            ? Stage.World.FindDeep($"Level {Player.BigActivitysdata.localHalloweenData.playedLevel + 1}")
            : Stage.World.FindDeep($"Garden {garden + 1}")?.FindDeep($"Level {Player.LevelData.GetButterflyUnlockLevel(garden) + 1}");
        if (day.OtherGame != (IsOnHalloweenMap ? Nights : Gardens) || HasPlayedOther || level is null) yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
        else yield return Wait.For(Tap(level));
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Continues on the map of the postcards, or leaves it once the boxes that were won are open.</summary>
    private IEnumerator<Wait> MoveOnPostcardMap()
    {
        if (IsTravelling || PostcardsRobot.Map is not { mainMask.Active: false }) yield return Wait.For(AsHelper(postcardsRobot).ContinueOnMap());
        else yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
    }

    /// <summary>Plays the current level of the puzzle game, or does what leads on from its page.</summary>
    private IEnumerator<Wait> MoveInPuzzleGame()
    {
        if (PuzzleRobot.ActiveRun is { } run) yield return Wait.For(PlayLevel(run));
        else if (Page is UITileSlotFull question)
        {
            var price = Hub.CurrentRun!.PlayOnPrice;
            var minCount = price.rewardCount * (price.rewardId == TileGamePropId.Quillet_Coin ? MinPriceFactor : 1);
            var playsOn = Hub.CurrentRun.CanPlayOn && TilePropManager.Instance.GetPropCount(price.rewardId) >= minCount;
            yield return Wait.For(Tap(question.Node.FindDeep(playsOn ? "RightBtn" : "LeftBtn")!));
        }
        else if (Page is UITileGameStart islands && PageManager.Instance!.Guide is null)
        {
            // A gift may open by itself.
            yield return Wait.Seconds(1);
            if (Page != islands || PageManager.Instance.Guide is not null || Hub.CheckPointGifts().Count > 0) yield break;
            if (HasPlayedOther) yield return Wait.For(Press(Key.Escape));
            else yield return Wait.For(Tap(islands.Node.FindDeep("Play")!));
        }
        else if (PuzzleRobot.FindContinueButton() is { } next)
        {
            yield return Wait.For(Tap(next));
        }
        else if (Page is not null and not LevelPage) yield return Wait.For(Press(Key.Escape));
        yield return Wait.Seconds(0.4f);
    }

    /// <summary>Lets the robot of this game play the level. These robots never lose, so some levels are lost by code.</summary>
    private IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        var game = SideGame.Current!.Name;
        if (!puzzleRobots.TryGetValue(game, out var player))
        {
            player = (PuzzleRobot)Create($"{game}:1");
            puzzleRobots[game] = player;
        }
        if (run.PlayTime < 1 && OneIn(LossRate)) run.Lose(SlotFullPageMode.Failed, 3, static () => { });
        else yield return Wait.For(AsHelper(player).PlayLevel(run));
        if (!run.IsPlaying && !run.CanPlayOn) day.CountOtherLevel();
        yield return Wait.Seconds(0.5f);
    }
}

using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Plays one other game per day in addition to the word game. The day of the week and the open events decide which one.
internal partial class MonthRobot
{
    // The games besides the word game. The robot's argument and the stored statistics use these names.
    protected const string WeeklyGame = "journey";
    protected const string Gardens = "gardens";
    protected const string DailyGame = "puzzle";
    protected const string HalloweenEvent = "nights";
    protected const string Postcards = "postcards";
    protected const string Friends = "friends";
    protected const string Tournament = "tournament";

    public static readonly string[] OtherGames = [WeeklyGame, Gardens, DailyGame, HalloweenEvent, Postcards, Friends, Tournament];

    private readonly PostcardsRobot postcardsRobot = new("");

    /// <summary>The games, other than the word game, that the robot has already played today.</summary>
    protected readonly HashSet<string> playedToday = [];

    /// <summary>Whether the robot has opened the map of the gardens or of the Halloween event today.</summary>
    private bool hasVisitedButterflyMap;

    private static bool IsOnHalloweenMap => Stage.Scenes.Active == SceneNames.HolidayMap;

    /// <summary>Whether the robot plays all other games each day, instead of only one of them.</summary>
    protected virtual bool PlaysAllGames => false;

    /// <summary>Whether today's other game is finished, because the robot has played enough, has no lives left, or the game isn't open.</summary>
    private bool HasFinishedOtherGame => day.OtherGame switch
    {
        WeeklyGame => HasPlayedEnough(3) || HeartManager.Instance.Count == 0 || !PuzzleGames.IsOpen || PuzzleGames.AllLevelFinished,
        DailyGame => DailyPuzzle.IsWon(DailyPuzzle.Today),
        HalloweenEvent => HasPlayedEnough(5) || !Player.BigActivitysdata.localHalloweenData.isCanPlayHalloween()
            || HasUsedUpLives(Player.PlayerData.HalloweenLifeCount),
        Postcards => HasPlayedEnough(3) || !CanPlayPostcards,
        Gardens => HasPlayedEnough(3) || HasUsedUpLives(Player.PlayerData.LifeCount) || !IsGardenOpen,
        _ => true,
    };

    private bool HasPlayedEnough(int levels) => onlyGame == "" && day.OtherLevelCount >= (PlaysAllGames ? 1 : levels);

    /// <summary>
    /// Whether no lives are left. The player only gets new lives while the map of the game is open, so the robot must have opened that map before.
    /// </summary>
    private bool HasUsedUpLives(int lifeCount) => lifeCount == 0 && hasVisitedButterflyMap;

    /// <summary>Whether the newest garden has levels that the player hasn't won yet.</summary>
    private static bool IsGardenOpen
    {
        get
        {
            var garden = Player.LevelData.ButterflyCurrentNeedPlaySubworld;
            return Player.LevelData.GetButterflyUnlockLevel(garden) < Player.ButterflyData.GetSubworld(garden)?.levelCount;
        }
    }

    private static bool CanPlayPostcards => Player.GoldpigData is { IsStart: true, HasPassedAll: false };
    private bool IsPlayingPostcards => day.OtherGame == Postcards && !HasFinishedOtherGame;

    /// <summary>Returns the button on the map that opens today's other game. Null if that game is finished for today.</summary>
    private Node? FindOtherGame()
    {
        var canContinue = !HasFinishedOtherGame && FindGameButton(day.OtherGame) is not null;
        if (day.OtherGame == "" || (PlaysAllGames && !canContinue)) ChooseOtherGame();
        return HasFinishedOtherGame ? null : FindGameButton(day.OtherGame);
    }

    /// <summary>Chooses the first game that is open and that the robot hasn't played yet today. Keeps the last game if there is none.</summary>
    private void ChooseOtherGame()
    {
        var nextGame = GetGamesOfDay().FirstOrDefault(game => !playedToday.Contains(game) && FindGameButton(game) is not null);
        if (nextGame is null) return;
        day.SetOtherGame(nextGame);
        playedToday.Add(nextGame);
    }

    /// <summary>Returns the games that the robot may play today. It plays the first one that is open.</summary>
    private string[] GetGamesOfDay()
    {
        if (onlyGame != "") return [onlyGame];
        if (PlaysAllGames) return OtherGames;
        return Stage.Clock.Now.DayOfWeek switch
        {
            DayOfWeek.Tuesday or DayOfWeek.Saturday => [HalloweenEvent, Gardens, WeeklyGame, DailyGame],
            DayOfWeek.Thursday => [HalloweenEvent, DailyGame, WeeklyGame, Gardens],
            _ => [HalloweenEvent, Postcards, WeeklyGame, Gardens, DailyGame],
        };
    }

    /// <summary>Returns the button on the map that opens a game. Null if the game isn't open.</summary>
    private static Node? FindGameButton(string game) => game switch
    {
        WeeklyGame when PuzzleGames.CanJoinActivity => FindActiveNode("Journey"),
        Gardens when IsGardenOpen => FindActiveNode("Gardens"),
        DailyGame when DailyPuzzle.IsUnlocked => FindActiveNode("Daily"),
        HalloweenEvent when HalloweenEnter.IsOpen => FindActiveNode("Halloween"),
        Postcards when CanPlayPostcards => FindActiveNode("Postcards") ?? FindActiveNode("Events"),
        _ => null,
    };

    private static Node? FindActiveNode(string name) => Stage.World.FindDeep(name) is { ActiveInHierarchy: true } node ? node : null;

    /// <summary>
    /// Starts the next level on the map of the gardens or of the Halloween event. Returns to the main map if the robot has played enough.
    /// </summary>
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
        var isPlaying = day.OtherGame == (IsOnHalloweenMap ? HalloweenEvent : Gardens) && !HasFinishedOtherGame;
        yield return Wait.For(Tap(isPlaying && level is not null ? level : Stage.World.FindDeep("Back")!, pause: 0.5f));
    }

    /// <summary>
    /// Taps the next level on the map of the postcards. Returns to the main map if the robot has played enough and all boxes are open.
    /// </summary>
    private IEnumerator<Wait> MoveOnPostcardMap()
    {
        if (IsPlayingPostcards || PostcardsRobot.Map is not { mainMask.Active: false })
            yield return Wait.For(AsHelper(postcardsRobot).ContinueOnMap());
        else yield return Wait.For(Tap(Stage.World.FindDeep("Back")!));
    }
}

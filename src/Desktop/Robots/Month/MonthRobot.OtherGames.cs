using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

// Plays one other game per day in addition to the word game. The day of the week and the open events decide which one.
internal partial class MonthRobot
{
    private readonly PostcardsRobot postcardsRobot = new("");

    /// <summary>The games, other than the word game, that the robot has already played today.</summary>
    protected readonly HashSet<string> playedToday = [];

    /// <summary>Whether the robot plays all other games each day, instead of only one of them.</summary>
    protected virtual bool PlaysAllGames => false;

    /// <summary>Whether today's other game is finished, because the robot has played enough, has no lives left, or the game isn't open.</summary>
    private bool HasFinishedOtherGame => day.OtherGame switch
    {
        OtherGames.WeeklyGame => HasPlayedEnough(3) || HeartManager.Instance.Count == 0 || !PuzzleGames.IsOpen || PuzzleGames.AllLevelFinished,
        OtherGames.DailyGame => DailyPuzzle.IsWon(DailyPuzzle.Today),
        OtherGames.HalloweenEvent => HasPlayedEnough(5) || !Player.BigActivitysdata.localHalloweenData.isCanPlayHalloween()
            || HasUsedUpLives(Player.PlayerData.HalloweenLifeCount),
        OtherGames.Postcards => HasPlayedEnough(3) || !OtherGames.ArePostcardsOpen,
        OtherGames.Gardens => HasPlayedEnough(3) || HasUsedUpLives(Player.PlayerData.LifeCount) || !OtherGames.IsGardenOpen,
        _ => true,
    };

    private bool IsPlayingPostcards => day.OtherGame == OtherGames.Postcards && !HasFinishedOtherGame;

    private bool HasPlayedEnough(int levels) => onlyGame == "" && day.OtherLevelCount >= (PlaysAllGames ? 1 : levels);

    /// <summary>
    /// Whether no lives are left. The player only gets new lives while the map of the game is open, so the robot must have opened that map before.
    /// </summary>
    private bool HasUsedUpLives(int lifeCount) => lifeCount == 0 && progress.HasVisitedButterflyMap;

    /// <summary>
    /// Returns the button on the map that opens today's other game, and chooses the game if necessary. Null if there is nothing left to play today.
    /// </summary>
    private Node? ChooseOtherGame()
    {
        var button = FindUnfinishedGame();
        var needsAnotherGame = day.OtherGame == "" || (PlaysAllGames && button is null);
        if (!needsAnotherGame) return button;
        SwitchToNextGame();
        return FindUnfinishedGame();
    }

    /// <summary>Returns the button that opens today's other game. Null if that game is finished for today, or not open.</summary>
    private Node? FindUnfinishedGame() => HasFinishedOtherGame ? null : OtherGames.FindButton(day.OtherGame);

    /// <summary>Switches to the first game that is open and that the robot hasn't played yet today. Keeps the last game if there is none.</summary>
    private void SwitchToNextGame()
    {
        var nextGame = GetGamesOfDay().FirstOrDefault(game => !playedToday.Contains(game) && OtherGames.FindButton(game) is not null);
        if (nextGame is null) return;
        day.SetOtherGame(nextGame);
        playedToday.Add(nextGame);
    }

    /// <summary>Returns the games that the robot may play today, in order of preference.</summary>
    private string[] GetGamesOfDay()
    {
        if (onlyGame != "") return [onlyGame];
        return PlaysAllGames ? OtherGames.All : OtherGames.GetGamesOf(Stage.Clock.Now.DayOfWeek);
    }

    /// <summary>
    /// Starts the next level on the map of the gardens or of the Halloween event. Returns to the main map if the robot has played enough.
    /// </summary>
    private IEnumerator<Wait> MoveOnButterflyMap()
    {
        if (Stage.World.FindDeep("Mask") is not null) yield break;
        yield return Wait.Seconds(1.5f);
        if (CurrentDialog is not null) yield break;
        progress.HasVisitedButterflyMap = true;
        var isHalloweenMap = Stage.Scenes.Active == SceneNames.HolidayMap;
        var game = isHalloweenMap ? OtherGames.HalloweenEvent : OtherGames.Gardens;
        var shouldPlay = day.OtherGame == game && !HasFinishedOtherGame;
        var nextLevel = isHalloweenMap ? FindNextHalloweenLevel() : FindNextGardenLevel();
        yield return Wait.For(Tap(shouldPlay && nextLevel is not null ? nextLevel : Stage.World.FindDeep("Back")!, pause: 0.5f));
    }

    private static Node? FindNextHalloweenLevel() =>
        Stage.World.FindDeep($"Level {Player.BigActivitysdata.localHalloweenData.playedLevel + 1}");

    private static Node? FindNextGardenLevel()
    {
        var garden = Player.LevelData.ButterflyCurrentSubworld;
        return Stage.World.FindDeep($"Garden {garden + 1}")?.FindDeep($"Level {Player.LevelData.GetButterflyUnlockLevel(garden) + 1}");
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

namespace Quillet.Desktop.Robots;

/// <summary>The games besides the word game. The robot's argument and the stored statistics use their names.</summary>
internal static class OtherGames
{
    public const string WeeklyGame = "journey";
    public const string Gardens = "gardens";
    public const string DailyGame = "puzzle";
    public const string HalloweenEvent = "nights";
    public const string Postcards = "postcards";
    public const string Friends = "friends";
    public const string Tournament = "tournament";

    public static readonly string[] All = [WeeklyGame, Gardens, DailyGame, HalloweenEvent, Postcards, Friends, Tournament];

    private static DataManager Player => AppFacade.Instance.GetDataManager;

    /// <summary>Whether the newest garden has levels that the player hasn't won yet.</summary>
    public static bool IsGardenOpen
    {
        get
        {
            var garden = Player.LevelData.ButterflyCurrentNeedPlaySubworld;
            return Player.LevelData.GetButterflyUnlockLevel(garden) < Player.ButterflyData.GetSubworld(garden)?.levelCount;
        }
    }

    /// <summary>Whether the postcard event is open and has levels that the player hasn't won yet.</summary>
    public static bool ArePostcardsOpen => Player.GoldpigData is { IsStart: true, HasPassedAll: false };

    /// <summary>Returns the games for a day of the week. The robot plays the first one that is open.</summary>
    public static string[] GetGamesOf(DayOfWeek day) => day switch
    {
        DayOfWeek.Tuesday or DayOfWeek.Saturday => [HalloweenEvent, Gardens, WeeklyGame, DailyGame],
        DayOfWeek.Thursday => [HalloweenEvent, DailyGame, WeeklyGame, Gardens],
        _ => [HalloweenEvent, Postcards, WeeklyGame, Gardens, DailyGame],
    };

    /// <summary>Returns the button on the map that opens a game. Null if the game isn't open.</summary>
    public static Node? FindButton(string game) => game switch
    {
        WeeklyGame when AppFacade.Instance.AdditionalGameManager.CanJoinActivity => MonthRobot.FindActiveNode("Journey"),
        Gardens when IsGardenOpen => MonthRobot.FindActiveNode("Gardens"),
        DailyGame when DailyPuzzle.IsUnlocked => MonthRobot.FindActiveNode("Daily"),
        HalloweenEvent when HalloweenEnter.IsOpen => MonthRobot.FindActiveNode("Halloween"),
        Postcards when ArePostcardsOpen => MonthRobot.FindActiveNode("Postcards") ?? MonthRobot.FindActiveNode("Events"),
        _ => null,
    };
}

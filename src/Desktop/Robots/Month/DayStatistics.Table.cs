using RewardLocation = Quillet.Game.PropStatisticsData.RewardLocation;

namespace Quillet.Desktop.Robots;

// Prints the statistics as a table with one row per day, or per sum of several days.
internal sealed partial class DayStatistics
{
    /// <summary>
    /// The columns for earned coins. Each column adds up all sources (<see cref="RewardLocation"/>) whose names begin with one of its prefixes.
    /// </summary>
    private static readonly (string Name, string[] SourcePrefixes)[] IncomeColumns =
    [
        ("road", ["coin_word", "bonus_", "sub_world"]),
        ("quests", ["quest", "daily_quest", "activity_event"]),
        ("puzzle", ["daily_game"]),
        ("garden", ["butterfly"]),
        ("nights", ["halloween", "holiday"]),
        ("cards", ["vezeridoraze"]),
        ("week", ["Tile"]),
        ("gifts", ["daily_sign", "GuidReward", "bestowal", "back_game", "rate"]),
        ("jar", ["piggybank"]),
        ("friend", ["activity_ranksend", "fb_"]),
        ("season", ["activity_level", "activity_comb", "EventsQuests"]),
        ("race", ["tournament", "activity_rank"]),
        ("else", [""]),
    ];

    // The columns for spent coins, which are also the keys of `SpentCoins`.
    private const string HintsColumn = "hints";
    private const string LivesColumn = "lives";
    private const string MovesColumn = "moves";
    private const string PuzzleGamesColumn = "week";

    private static readonly string[] SpendingColumns = [HintsColumn, LivesColumn, MovesColumn, PuzzleGamesColumn];

    public static string GetTableHeader(string firstColumn)
    {
        var income = string.Join(' ', IncomeColumns.Select(static column => $"{column.Name,6}"));
        // The minus distinguishes coins that were spent on the puzzle games from those earned there, whose column is called "week", too.
        var spending = string.Join(' ', SpendingColumns.Select(static column => $"{"-" + column,6}"));
        return $"{firstColumn,4} level coins | {income} | earned | {spending} | "
            + "hints got used lacked on-days dry | hearts |   MB  KB | segment ads | by itself";
    }

    /// <summary>Returns the statistics of this day as a row of the table. <see cref="GetTableHeader"/> returns the row with the titles.</summary>
    public override string ToString()
    {
        var income = string.Join(' ', IncomeColumns.Select(column => $"{GetEarnedCoins(column.Name),6}"));
        var spending = string.Join(' ', SpendingColumns.Select(column => $"{SpentCoins.GetValueOrDefault(column),6}"));
        var hints = $"{ReceivedHints,9} {UsedHints,4} {MissingHints,6} {DaysWithMissingHints,7} {DaysWithoutHints,3}";
        var memory = $"{GC.GetTotalMemory(true) / 1e6,4:0} {GetDataSize() / 1000,3}";
        return $"{Number,4} {Player.LevelData.CurrentAbsUnlockLevel,5} {Coins,5} | {income} | {EarnedCoins.Values.Sum(),6} | {spending} | "
            + $"{hints} | {LostHearts,6} | {memory} | {Player.BusinessData.PlayerTag} {Player.PlayerData.InterAdShowTimes} | "
            + $"{PopupCounts.Values.Sum(),2}: {JoinCounts(PopupCounts)}";
    }

    private int GetEarnedCoins(string columnName)
    {
        return EarnedCoins.Where(entry => FindColumnName(entry.Key) == columnName).Sum(static entry => entry.Value);

        static string FindColumnName(string source) => IncomeColumns.First(column => column.SourcePrefixes.Any(source.StartsWith)).Name;
    }

    /// <summary>Returns the total size of the player's data folder, in bytes.</summary>
    private static long GetDataSize() => new DirectoryInfo(Stage.DataFolder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length);
}

using System.Globalization;

namespace Quillet.Game.SideGames;

/// <summary>The table with all levels of one puzzle game.</summary>
public sealed class TileLevelConfig(IReadOnlyList<TileLevelConfig_Data> rows)
{
    public IReadOnlyList<TileLevelConfig_Data> Rows => rows;
    public int BeginLevelId { get; } = rows.Count > 0 ? rows.Min(static row => row.Id) : 1;
    public int EndLevelId { get; } = rows.Count > 0 ? rows.Max(static row => row.Id) : 0;

    /// <summary>Returns the level with this id. If there is none, returns the first level, or null if the table is empty.</summary>
    public TileLevelConfig_Data? FindOrFirst(int id)
    {
        foreach (var row in rows)
            if (row.Id == id) return row;
        return rows.Count > 0 ? rows[0] : null;
    }

    /// <summary>Returns a message for each error in the table.</summary>
    public IEnumerable<string> FindErrors()
    {
        if (!rows.Select(static row => row.Id).Order().SequenceEqual(Enumerable.Range(1, rows.Count)))
            yield return "The ids of the levels aren't consecutive numbers from 1 on";
        if (rows.Count == 0) yield return "The table has no levels";
        // If one level has a time limit, all levels need one.
        var hasTimeLimits = rows.Any(static row => row.Time1 > 0);
        foreach (var row in rows)
        {
            if (!int.TryParse(row.Chessboard, CultureInfo.InvariantCulture, out _)) yield return $"Level {row.Id} has no valid board number";
            if (hasTimeLimits && row.Time1 <= 0) yield return $"Level {row.Id} has no time limit, but other levels have one";
            if (!IsRewardList(row.LevelReward) || !IsRewardList(row.CheckpointReward)) yield return $"Level {row.Id} has an invalid reward";
            int[] prices = [row.ReplayCoin, row.PlayonCoin1, row.PlayonCoin2, row.PlayonCoin3, row.PlayonCoin4];
            if (prices.Min() < 0) yield return $"Level {row.Id} has a negative price";
        }
    }

    /// <summary>Returns whether a text is a valid list of rewards, such as "19002,1;10000,20;". The list can be empty.</summary>
    public static bool IsRewardList(string text) => text == "" || (text[^1] == ';' && text[..^1].Split(';').All(IsReward));

    private static bool IsReward(string text)
    {
        if (text.Split(',') is not [var idText, var countText]) return false;
        var hasKnownId = int.TryParse(idText, CultureInfo.InvariantCulture, out var id) && TileRewardItemData.FindPrizeKind(id) is not null;
        var hasValidCount = int.TryParse(countText, CultureInfo.InvariantCulture, out var count) && count > 0;
        return hasKnownId && hasValidCount;
    }
}

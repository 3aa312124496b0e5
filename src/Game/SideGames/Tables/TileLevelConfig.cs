using System.Globalization;

namespace Quillet.Game.SideGames;

/// <summary>The levels of one game.</summary>
public sealed class TileLevelConfig(IReadOnlyList<TileLevelConfig_Data> rows)
{
    public IReadOnlyList<TileLevelConfig_Data> Rows => rows;
    public int BeginLevelId { get; } = rows.Count > 0 ? rows.Min(static row => row.Id) : 1;
    public int EndLevelId { get; } = rows.Count > 0 ? rows.Max(static row => row.Id) : 0;

    /// <summary>The first level stands in for one that there isn't.</summary>
    public TileLevelConfig_Data? FindOrFirst(int id)
    {
        foreach (var row in rows)
            if (row.Id == id) return row;
        return rows.Count > 0 ? rows[0] : null;
    }

    /// <summary>Why it can't be played.</summary>
    public IEnumerable<string> FindErrors()
    {
        if (!rows.Select(static row => row.Id).Order().SequenceEqual(Enumerable.Range(1, rows.Count)))
            yield return "The levels don't run from 1 on without a gap";
        if (rows.Count == 0) yield return "There is no level";
        var hasTimes = rows.Any(static row => row.Time1 > 0);
        foreach (var row in rows)
        {
            if (!int.TryParse(row.Chessboard, CultureInfo.InvariantCulture, out _)) yield return $"Level {row.Id} has no board";
            if (hasTimes && row.Time1 <= 0) yield return $"Level {row.Id} is over before it begins";
            if (!IsRewardList(row.LevelReward) || !IsRewardList(row.CheckpointReward)) yield return $"Level {row.Id} pays what there isn't";
            if (Math.Min(row.ReplayCoin, Math.Min(Math.Min(row.PlayonCoin1, row.PlayonCoin2), Math.Min(row.PlayonCoin3, row.PlayonCoin4))) < 0)
                yield return $"Level {row.Id} has a price below 0";
        }
    }

    /// <summary>Whether it is written as "19002,1;10000,20;", of things that players can be given.</summary>
    public static bool IsRewardList(string text) =>
        text == "" || (text[^1] == ';' && text[..^1].Split(';').All(static piece =>
            piece.Split(',') is [var id, var count]
            && int.TryParse(id, CultureInfo.InvariantCulture, out var known) && TileRewardItemData.FindPrizeKind(known) is not null
            && int.TryParse(count, CultureInfo.InvariantCulture, out var some) && some > 0));
}

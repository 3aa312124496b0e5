namespace Quillet.Service;

/// <summary>
/// The ranking of one week in the document store. The keys of the players' documents are in the order of their places. A separate document
/// counts how many players there are in each range of points, so that a place can be found without reading the whole ranking.
/// </summary>
internal sealed class Standings(DocumentStore documents, RankingWeek week)
{
    private const int PointsPerRange = 50, MaxPoints = 999_999_999;

    private string KeyPrefix => WeekKeyPrefix(week);

    /// <summary>Moves a player to the place that belongs to the new points.</summary>
    /// <param name="oldPoints">0 if the player wasn't in the ranking yet.</param>
    public void SetPoints(string playerId, int oldPoints, RankedPlayer player)
    {
        if (oldPoints > 0) documents.Delete(PlayerKey(oldPoints, playerId));
        documents.Set(PlayerKey(player.Points, playerId), player);
        // All players share the document with the counts. It comes last in the transaction, so that it is locked as briefly as possible.
        if (oldPoints / PointsPerRange != player.Points / PointsPerRange || oldPoints == 0)
            documents.Update<int[]>(CountsKey, counts => UpdateCounts(counts ?? StartWeek(), oldPoints, player.Points));
    }

    /// <summary>Returns the number of players in the ranking.</summary>
    public int Count() => GetCounts().Sum();

    /// <summary>Returns the best players with their ids.</summary>
    public List<(string Id, RankedPlayer Player)> GetTop(int count) =>
        [.. documents.GetFirstByPrefix<RankedPlayer>(KeyPrefix, count)
            .Select(static document => (document.Key[(document.Key.LastIndexOf('/') + 1)..], document.Value))];

    /// <summary>Returns how many players are ranked above the given one.</summary>
    public int CountAbove(string playerId, int points)
    {
        var nextRange = points / PointsPerRange + 1;
        var countInHigherRanges = GetCounts().Skip(nextRange).Sum();
        var highestPointsInRange = nextRange * PointsPerRange - 1;
        return countInHigherRanges + documents.Count(PlayerKey(highestPointsInRange, ""), PlayerKey(points, playerId));
    }

    private static int[] UpdateCounts(int[] counts, int oldPoints, int newPoints)
    {
        if (oldPoints > 0) counts[oldPoints / PointsPerRange]--;
        var newRange = newPoints / PointsPerRange;
        if (newRange >= counts.Length) Array.Resize(ref counts, newRange + 1);
        counts[newRange]++;
        return counts;
    }

    /// <summary>Returns the counts of a new week, and deletes the rankings of all weeks before the last one.</summary>
    private int[] StartWeek()
    {
        documents.DeleteRange(WeekKeyPrefix(new(0)), WeekKeyPrefix(week.Previous));
        return [];
    }

    private string CountsKey => $"rankcounts/{week.Number:D6}";

    private int[] GetCounts() => documents.Get<int[]>(CountsKey) ?? [];

    /// <summary>Subtracts the points, so that players with more points come first.</summary>
    private string PlayerKey(int points, string playerId) => $"{KeyPrefix}{MaxPoints - points:D9}/{playerId}";

    private static string WeekKeyPrefix(RankingWeek week) => $"ranked/{week.Number:D6}/";
}

namespace Quillet.Service;

/// <summary>
/// Stores the ranking of one week. The players' keys are sorted by points. The number of players in each range of points is stored, too, so that a
/// player's place can be calculated without reading the whole ranking.
/// </summary>
internal sealed class Standings(DocumentStore documents, RankingWeek week)
{
    private const int PointsPerRange = 50, MaxPoints = 999_999_999;

    private string KeyPrefix => WeekKeyPrefix(week);

    /// <summary>Stores a player's new points in the ranking.</summary>
    /// <param name="oldPoints">The previous points; 0 if the player wasn't in the ranking yet.</param>
    public void SetPoints(string playerId, int oldPoints, RankedPlayer player)
    {
        if (oldPoints > 0) documents.Delete(PlayerKey(oldPoints, playerId));
        documents.Set(PlayerKey(player.Points, playerId), player);
        // Update the shared counts last. They are locked until the transaction ends, and other players have to wait for them.
        if (oldPoints / PointsPerRange != player.Points / PointsPerRange || oldPoints == 0)
            documents.Update<int[]>(CountsKey, counts => UpdateCounts(counts ?? StartWeek(), oldPoints, player.Points));
    }

    /// <summary>Returns the number of real players in the ranking.</summary>
    public int Count() => GetCounts().Sum();

    /// <summary>Returns the players with the most points, and their ids.</summary>
    public List<(string Id, RankedPlayer Player)> GetTop(int count) =>
        [.. documents.GetFirstByPrefix<RankedPlayer>(KeyPrefix, count)
            .Select(static document => (document.Key[(document.Key.LastIndexOf('/') + 1)..], document.Value))];

    /// <summary>Returns the number of real players who are ranked above this player.</summary>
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

    /// <summary>
    /// Called for the first player of a new week. Deletes all rankings that are older than last week's, and returns the empty counts of the new week.
    /// </summary>
    private int[] StartWeek()
    {
        documents.DeleteRange(WeekKeyPrefix(new(0)), WeekKeyPrefix(week.Previous));
        return [];
    }

    private string CountsKey => $"rankcounts/{week.Number:D6}";

    private int[] GetCounts() => documents.Get<int[]>(CountsKey) ?? [];

    /// <summary>Returns the key of a player's entry. The points are subtracted from the maximum, so that the best players come first.</summary>
    private string PlayerKey(int points, string playerId) => $"{KeyPrefix}{MaxPoints - points:D9}/{playerId}";

    private static string WeekKeyPrefix(RankingWeek week) => $"ranked/{week.Number:D6}/";
}

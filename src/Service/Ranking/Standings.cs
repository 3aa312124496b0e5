namespace Quillet.Service;

/// <summary>
/// The lists of all weeks, in the store alone. The keys of a week's players are in the order of their places; how many there are for
/// each so many points is kept too, so that nobody has to count a long list.
/// </summary>
internal sealed class Standings(DocumentStore documents, RankingWeek week)
{
    private const int Step = 50, Highest = 999_999_999;

    private string Start => Folder(week);

    /// <summary>Puts a player where they belong now.</summary>
    /// <param name="before">The points with which they stood there; 0 if they didn't.</param>
    public void Move(string player, int before, RankedPlayer now)
    {
        if (before > 0) documents.Delete(Key(before, player));
        documents.Set(Key(now.Points, player), now);
        // Everybody needs the counts, so they come last and are held for a moment only.
        if (before / Step != now.Points / Step || before == 0) documents.Change<int[]>(CountKey, counts => Count(counts ?? Begin(), before, now.Points));
    }

    public int Count() => Counts().Sum();

    /// <summary>The best, with their ids.</summary>
    public List<(string Id, RankedPlayer Player)> GetTop(int count) =>
        [.. documents.GetFirstByPrefix<RankedPlayer>(Start, count).Select(static one => (one.Key[(one.Key.LastIndexOf('/') + 1)..], one.Value))];

    /// <summary>How many stand above a player.</summary>
    public int CountAbove(string player, int points)
    {
        var better = points / Step + 1;
        return Counts().Skip(better).Sum() + documents.Count(Key(better * Step - 1, ""), Key(points, player));
    }

    private static int[] Count(int[] counts, int before, int now)
    {
        if (before > 0) counts[before / Step]--;
        if (now / Step >= counts.Length) Array.Resize(ref counts, now / Step + 1);
        counts[now / Step]++;
        return counts;
    }

    /// <summary>The first one of a week clears away those that nobody asks for any more.</summary>
    private int[] Begin()
    {
        documents.DeleteRange(Folder(new(0)), Folder(week.Previous));
        return [];
    }

    private string CountKey => $"rankcounts/{week.Number:D6}";

    private int[] Counts() => documents.Get<int[]>(CountKey) ?? [];

    /// <summary>More points come first.</summary>
    private string Key(int points, string player) => $"{Start}{Highest - points:D9}/{player}";

    private static string Folder(RankingWeek week) => $"ranked/{week.Number:D6}/";
}

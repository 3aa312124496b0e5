namespace Quillet.Service;

/// <summary>What a player has gained in this week and in the last one.</summary>
internal sealed record Gains(int Week)
{
    /// <summary>An answer that was lost longer ago doesn't come again.</summary>
    private const int Remembered = 8;

    /// <summary>For a player who hasn't signed in.</summary>
    public string Name { get; init; } = "";
    public int Points { get; init; }
    public int LastPoints { get; init; }
    /// <summary>The latest sums from which gains were told, and how much that was.</summary>
    public List<Told> Known { get; init; } = [];

    public static string Key(string player) => $"gains/{player}";

    public Gains In(RankingWeek week) => week.Number == Week ? this : new Gains(week.Number) { LastPoints = week.Last.Number == Week ? Points : 0, Known = Known, Name = Name };

    /// <summary>A gain that is told again counts only with what is new in it. Two computers of a player gain apart, also from the same sum.</summary>
    public Gains Add(string computer, int from, int gain, int most)
    {
        var before = Known.Find(IsAgain)?.Gain ?? 0;
        return this with
        {
            Points = Math.Min(most, Points + Math.Max(0, gain - before)),
            Known = [.. Known.Where(told => !IsAgain(told)).TakeLast(Remembered - 1), new(from, Math.Max(gain, before), computer)],
        };

        bool IsAgain(Told told) => told.From == from && (told.By ?? computer) == computer;
    }

    internal sealed record Told(int From, int Gain, string? By = null);
}

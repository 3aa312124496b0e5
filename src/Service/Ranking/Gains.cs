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

    /// <summary>The last week besides this one in which the player has gained anything. Where only a clock was wrong, it goes on.</summary>
    public Gains? Before { get; init; }

    public static string Key(string player) => $"gains/{player}";

    public Gains In(RankingWeek week)
    {
        if (week.Number == Week) return this;
        var before = Points > 0 ? this with { Before = null, Known = [] } : Before;
        var now = week.Number == Before?.Week ? Before : new(week.Number) { LastPoints = before?.Week == week.Last.Number ? before.Points : 0 };
        return now with { Known = Known, Name = Name, Before = before };
    }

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

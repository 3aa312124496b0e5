namespace Quillet.Service;

/// <summary>What a player has gained in this week and in the last one.</summary>
internal sealed record WeeklyGains(int Week)
{
    /// <summary>An answer that was lost longer ago doesn't come again.</summary>
    private const int Remembered = 8;

    /// <summary>For a player who hasn't signed in.</summary>
    public string Name { get; init; } = "";
    public int Points { get; init; }
    public int LastPoints { get; init; }
    /// <summary>The latest sums from which gains were told, and how much that was.</summary>
    public List<UploadedGain> Known { get; init; } = [];

    /// <summary>The latest other weeks in which the player has gained anything. Where only a clock was wrong, one of them goes on.</summary>
    public List<PastWeek> Others { get; init; } = [];

    public static string Key(string player) => $"gains/{player}";

    public WeeklyGains ForWeek(RankingWeek week)
    {
        if (week.Number == Week) return this;
        var others = Others.Where(other => other.Week != Week).Append(new(Week, Points)).Where(static other => other.Points > 0).TakeLast(Remembered).ToList();
        return this with { Week = week.Number, Points = In(week.Number), LastPoints = In(week.Previous.Number), Others = others };

        int In(int number) => others.Find(other => other.Week == number)?.Points ?? 0;
    }

    /// <summary>A gain that is told again counts only with what is new in it. Two computers of a player gain apart, also from the same sum.</summary>
    public WeeklyGains Add(string computer, int from, int gain, int most)
    {
        var before = Known.Find(IsAgain)?.Gain ?? 0;
        return this with
        {
            Points = Math.Min(most, Points + Math.Max(0, gain - before)),
            Known = [.. Known.Where(told => !IsAgain(told)).TakeLast(Remembered - 1), new(from, Math.Max(gain, before), computer)],
        };

        bool IsAgain(UploadedGain told) => told.From == from && (told.By ?? computer) == computer;
    }

    internal sealed record PastWeek(int Week, int Points);
    internal sealed record UploadedGain(int From, int Gain, string? By = null);
}

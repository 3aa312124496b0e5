namespace Quillet.Service;

/// <summary>A week of the ranking, from Monday to Monday in universal time.</summary>
internal readonly record struct RankingWeek(int Number)
{
    private const int Days = 7;
    /// <summary>1970 began on a Thursday.</summary>
    private const int DaysBefore = 3;

    public DateTime Start => DateTime.UnixEpoch.AddDays(Number * Days - DaysBefore);
    public DateTime End => Start.AddDays(Days);
    public RankingWeek Previous => new(Number - 1);

    public static RankingWeek From(DateTime now) => new(((int)(now - DateTime.UnixEpoch).TotalDays + DaysBefore) / Days);
}

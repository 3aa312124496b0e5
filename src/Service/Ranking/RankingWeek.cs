namespace Quillet.Service;

/// <summary>A week of the ranking, from Monday to Monday in UTC.</summary>
internal readonly record struct RankingWeek(int Number)
{
    private const int DaysPerWeek = 7;

    /// <summary>Week 0 began before 1970, because 1 January 1970 was a Thursday.</summary>
    private const int DaysBefore1970 = 3;

    public DateTime Start => DateTime.UnixEpoch.AddDays(Number * DaysPerWeek - DaysBefore1970);
    public DateTime End => Start.AddDays(DaysPerWeek);
    public RankingWeek Previous => new(Number - 1);

    public static RankingWeek From(DateTime now) => new(((int)(now - DateTime.UnixEpoch).TotalDays + DaysBefore1970) / DaysPerWeek);
}

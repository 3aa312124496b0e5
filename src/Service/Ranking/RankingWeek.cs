namespace Quillet.Service;

/// <summary>A week of the ranking. It begins on Monday at midnight UTC.</summary>
internal readonly record struct RankingWeek(int Number)
{
    private const int DaysPerWeek = 7;

    /// <summary>The number of days from the Monday on which week 0 began to 1 January 1970, which was a Thursday.</summary>
    private const int DaysBefore1970 = 3;

    public DateTime Start => DateTime.UnixEpoch.AddDays(Number * DaysPerWeek - DaysBefore1970);
    public DateTime End => Start.AddDays(DaysPerWeek);
    public RankingWeek Previous => new(Number - 1);

    public static RankingWeek From(DateTime now) => new(((int)(now - DateTime.UnixEpoch).TotalDays + DaysBefore1970) / DaysPerWeek);
}

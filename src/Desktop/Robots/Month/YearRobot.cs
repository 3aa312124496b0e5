namespace Quillet.Desktop.Robots;

/// <summary>Plays for a whole year like <see cref="MonthRobot"/>, and prints the statistics of each week.</summary>
internal sealed class YearRobot(string days) : MonthRobot(days == "" ? Year : days)
{
    private const string Year = "365";
    private const int DaysPerWeek = 7;

    private readonly List<DayStatistics> week = [];

    protected override IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        week.Add(day);
        if (day.Number == 1) Print(DayStatistics.GetTableHeader("week"));
        if (day.Number % DaysPerWeek != 0 && PlaysNextDay) yield break;
        Print($"{DayStatistics.Sum((day.Number + DaysPerWeek - 1) / DaysPerWeek, week)}");
        week.Clear();
    }
}

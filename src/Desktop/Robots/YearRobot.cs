namespace Quillet.Desktop.Robots;

/// <summary>A whole year of the robot of the month, told by the week.</summary>
internal sealed class YearRobot(string days) : MonthRobot(days == "" ? Year : days)
{
    private const string Year = "365";
    private const int Week = 7;

    private readonly List<DayStatistics> week = [];

    protected override IEnumerator<Wait> PrintDay(DayStatistics day)
    {
        week.Add(day);
        if (day.Number == 1) Print(DayStatistics.GetTableHeader("week"));
        if (day.Number % Week != 0 && PlaysNextDay) yield break;
        Print($"{DayStatistics.Sum((day.Number + Week - 1) / Week, week)}");
        week.Clear();
    }
}

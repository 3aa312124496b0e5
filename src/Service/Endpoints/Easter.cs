namespace Quillet.Service.Endpoints;

internal static class Easter
{
    /// <summary>Returns the date of Easter Sunday, calculated with Oudin's algorithm.</summary>
    public static DateTime GetSunday(int year)
    {
        var yearInMoonCycle = year % 19;
        var century = year / 100;
        // The first full moon of spring, in days after 21 March. The church calendar sets some of the latest full moons one day earlier.
        var calculatedMoon = (century - century / 4 - (8 * century + 13) / 25 + 19 * yearInMoonCycle + 15) % 30;
        var fullMoon = calculatedMoon - calculatedMoon / 28 * (1 - 29 / (calculatedMoon + 1) * ((21 - yearInMoonCycle) / 11));
        // The weekday of the full moon, from 0 for Sunday.
        var weekday = (year + year / 4 + fullMoon + 2 - century + century / 4) % 7;
        return new DateTime(year, 3, 28).AddDays(fullMoon - weekday);
    }
}

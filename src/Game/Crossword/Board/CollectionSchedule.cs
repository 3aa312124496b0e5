using System.Globalization;

namespace Quillet.Game;

/// <summary>The configured levels, days and times of day in which <see cref="WordCollector"/> collects words.</summary>
public sealed class CollectionSchedule
{
    private readonly HashSet<int> levels = [];

    /// <summary>The first and the last day.</summary>
    private readonly string[] period;

    /// <summary>The times of day, each with its start and its end.</summary>
    private readonly string[][] timesOfDay;

    public CollectionSchedule(ReportWordData config)
    {
        foreach (var range in config.ReportWordlistAbslevel.Split('|', StringSplitOptions.RemoveEmptyEntries))
            AddLevels(range.Trim());
        period = config.ReprotWordlistDate.Split('-');
        timesOfDay = Array.ConvertAll(config.ReportWordlstsHour.Split(','), static window => window.Split('-'));
    }

    /// <summary>Whether words are collected now in the level with this number.</summary>
    public bool Includes(int level) => IncludesNow() && levels.Contains(level);

    /// <param name="range">The first and the last level, such as "10,20". A range of a single level is ignored.</param>
    private void AddLevels(string range)
    {
        var limits = range.Split(',');
        if (limits.Length < 2 || !int.TryParse(limits[0], out var first) || !int.TryParse(limits[1], out var last))
        {
            KeelLog.Log.Error($"level is not right : {range}");
            return;
        }
        if (first == last) return;
        for (var level = first; level <= last; level++) levels.Add(level);
    }

    private bool IncludesNow()
    {
        if (period.Length < 2) return false;
        var now = Stage.Clock.Now;
        foreach (var times in timesOfDay)
        {
            if (times.Length < 2) return false;
            var beginText = period[0] + times[0];
            var endText = period[1] + times[1];
            if (!TryParseTime(beginText, out var begin) || !TryParseTime(endText, out var end))
            {
                KeelLog.Log.Error($"datetime is error : date1 : {beginText}  date2 : {endText}");
                return false;
            }
            var isDay = begin.Date <= now.Date && now.Date <= end.Date;
            var isTimeOfDay = begin.TimeOfDay <= now.TimeOfDay && now.TimeOfDay <= end.TimeOfDay;
            if (isDay && isTimeOfDay) return true;
        }
        return false;
    }

    private static bool TryParseTime(string text, out DateTime time) =>
        DateTime.TryParseExact(text, "yyyyMMddHH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out time);
}

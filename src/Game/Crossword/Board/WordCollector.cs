using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Collects the words that the player tries in a level, and reports them at the end. The configuration limits this to certain levels and times.
/// </summary>
public sealed class WordCollector
{
    /// <summary>
    /// The minimum time between two reported words, in seconds. Faster words are left out, because the player was only playing around with the letters.
    /// </summary>
    private const float MinInterval = 0.5f;

    private const int MinLength = 3;
    private const int MaxWords = 101;

    /// <summary>The numbers of the levels in which words are collected.</summary>
    private readonly HashSet<int> levels = [];

    /// <summary>The first and the last day on which words are collected.</summary>
    private readonly string[] period;

    /// <summary>The times of day at which words are collected, each with its start and its end.</summary>
    private readonly string[][] timesOfDay;

    private readonly List<string> words = [];
    private float timeSinceLastWord;

    /// <summary>Whether words are collected in this level.</summary>
    private bool isCollecting;

    public WordCollector()
    {
        foreach (var range in Config.ReportWordlistAbslevel.Split('|', StringSplitOptions.RemoveEmptyEntries)) AddLevels(range.Trim());
        period = Config.ReprotWordlistDate.Split('-');
        timesOfDay = Array.ConvertAll(Config.ReportWordlstsHour.Split(','), static window => window.Split('-'));
    }

    public IReadOnlyList<string> Words => words;

    private static ReportWordData Config => Data.ReportWordData;

    /// <summary>Called at the start of each level.</summary>
    public void OnInit()
    {
        words.Clear();
        timeSinceLastWord = MinInterval;
        isCollecting = Config.ReportWordlist && IsInPeriod() && levels.Contains(Data.LevelData.CurrentAbsLevel);
    }

    public void Update(float seconds)
    {
        if (isCollecting) timeSinceLastWord += seconds;
    }

    public void CollectReportWord(string word)
    {
        if (!isCollecting) return;
        var interval = timeSinceLastWord;
        timeSinceLastWord = 0;
        if (interval < MinInterval || word.Length < MinLength) return;
        if (words.Count < MaxWords && !words.Contains(word)) words.Add(word);
    }

    /// <summary>Reports the collected words at the end of a level.</summary>
    /// <param name="letters">The letters on the level's wheel.</param>
    public void ReportWordList(string letters)
    {
        if (isCollecting) BQAnalyse.PostUserWordListData([.. words], letters);
        words.Clear();
    }

    /// <summary>Adds a range of levels in which words are collected.</summary>
    /// <param name="range">The first and the last level, such as "10,20".</param>
    private void AddLevels(string range)
    {
        var limits = range.Split(',');
        if (limits.Length < 2 || !int.TryParse(limits[0], out var first) || !int.TryParse(limits[1], out var last))
        {
            KeelLog.Log.Error($"level is not right : {range}");
            return;
        }
        // A range of a single level is ignored.
        if (first == last) return;
        for (var level = first; level <= last; level++) levels.Add(level);
    }

    /// <summary>Whether words are collected now, according to the configured days and times of day.</summary>
    private bool IsInPeriod()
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

using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Collects the words that the player tries in a level, and reports them at the end of the level. The configuration says in which levels and on which
/// dates.
/// </summary>
public sealed class WordCollector
{
    /// <summary>In seconds. Words that follow the previous one faster than this aren't reported.</summary>
    private const float MinInterval = 0.5f;
    private const int MaxIgnoredLength = 2;
    private const int MaxWords = 101;

    private readonly HashSet<int> levels = [];
    private readonly string[] period;
    private readonly string[][] timesOfDay;
    private readonly List<string> words = [];
    private float timeSinceLastWord;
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
        if (interval >= MinInterval && word.Length > MaxIgnoredLength && words.Count < MaxWords && !words.Contains(word))
            words.Add(word);
    }

    /// <param name="letters">The level's letters.</param>
    public void ReportWordList(string letters)
    {
        if (isCollecting) BQAnalyse.PostUserWordListData([.. words], letters);
        words.Clear();
    }

    private void AddLevels(string range)
    {
        if (range.Split(',') is [var from, var to, ..] && int.TryParse(from, out var first) && int.TryParse(to, out var last))
        {
            // A range of a single level is ignored.
            if (first == last) return;
            for (var level = first; level <= last; level++) levels.Add(level);
        }
        else KeelLog.Log.Error($"level is not right : {range}");
    }

    /// <summary>Whether words are collected at present: on one of the configured days, at one of the configured times of day.</summary>
    private bool IsInPeriod()
    {
        if (period.Length < 2) return false;
        var now = Stage.Clock.Now;
        foreach (var hours in timesOfDay)
        {
            if (hours.Length < 2) return false;
            var begin = period[0] + hours[0];
            var end = period[1] + hours[1];
            if (!TryParseTime(begin, out var from) || !TryParseTime(end, out var till))
            {
                KeelLog.Log.Error($"datetime is error : date1 : {begin}  date2 : {end}");
                return false;
            }
            if (from.Date <= now.Date && now.Date <= till.Date && from.TimeOfDay <= now.TimeOfDay && now.TimeOfDay <= till.TimeOfDay) return true;
        }
        return false;
    }

    private static bool TryParseTime(string text, out DateTime time) =>
        DateTime.TryParseExact(text, "yyyyMMddHH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out time);
}

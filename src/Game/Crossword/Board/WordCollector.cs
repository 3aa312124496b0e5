using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Collects the words that the player tries in a level, and reports them at the end of the level. The configuration says in which levels and on which
/// dates.
/// </summary>
public sealed class WordCollector
{
    /// <summary>In seconds. Words that follow the previous one faster than this aren't reported.</summary>
    private const float REPORT_MIN_INTERVAL = 0.5f;

    private const int REPORT_MIN_WORD_LENGTH = 2;
    private const int MaxWords = 101;

    private readonly HashSet<int> _levelList = [];
    private readonly string[] _dateList;
    private readonly string[][] _timeList;
    private readonly List<string> wordList = [];
    private float _tick;
    private bool _isCurrentLevelNeedToReportWordList;

    public WordCollector()
    {
        foreach (var range in Config.ReportWordlistAbslevel.Split('|', StringSplitOptions.RemoveEmptyEntries)) AddLevels(range.Trim());
        _dateList = Config.ReprotWordlistDate.Split('-');
        _timeList = Array.ConvertAll(Config.ReportWordlstsHour.Split(','), static window => window.Split('-'));
    }

    public IReadOnlyList<string> Words => wordList;

    private static ReportWordData Config => Data.ReportWordData;

    /// <summary>Called at the start of each level.</summary>
    public void OnInit()
    {
        wordList.Clear();
        _tick = REPORT_MIN_INTERVAL;
        _isCurrentLevelNeedToReportWordList = Config.ReportWordlist && IsInPeriod() && _levelList.Contains(Data.LevelData.CurrentAbsLevel);
    }

    public void Update(float seconds)
    {
        if (_isCurrentLevelNeedToReportWordList) _tick += seconds;
    }

    public void CollectReportWord(string word)
    {
        if (!_isCurrentLevelNeedToReportWordList) return;
        var interval = _tick;
        _tick = 0;
        if (interval >= REPORT_MIN_INTERVAL && word.Length > REPORT_MIN_WORD_LENGTH && wordList.Count < MaxWords && !wordList.Contains(word))
            wordList.Add(word);
    }

    /// <param name="word">The level's letters.</param>
    public void ReportWordList(string word)
    {
        if (_isCurrentLevelNeedToReportWordList) BQAnalyse.PostUserWordListData([.. wordList], word);
        wordList.Clear();
    }

    private void AddLevels(string range)
    {
        if (range.Split(',') is [var from, var to, ..] && int.TryParse(from, out var first) && int.TryParse(to, out var last))
        {
            // A range of a single level is ignored.
            if (first == last) return;
            for (var level = first; level <= last; level++) _levelList.Add(level);
        }
        else KeelLog.Log.Error($"level is not right : {range}");
    }

    /// <summary>Whether words are collected at present: on one of the configured days, at one of the configured times of day.</summary>
    private bool IsInPeriod()
    {
        if (_dateList.Length < 2) return false;
        var now = Stage.Clock.Now;
        foreach (var hours in _timeList)
        {
            if (hours.Length < 2) return false;
            var begin = _dateList[0] + hours[0];
            var end = _dateList[1] + hours[1];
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

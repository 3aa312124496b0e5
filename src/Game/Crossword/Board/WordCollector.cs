using System.Globalization;

namespace Quillet.Game;

/// <summary>Gathers the words that are tried on a level, where the reports ask for them, and posts them at its end.</summary>
public sealed class WordCollector
{
    /// <summary>Words that follow each other faster were only played with.</summary>
    private const float REPORT_MIN_INTERVAL = 0.5f;
    private const int REPORT_MIN_WORD_LENGTH = 2;
    private const int MostWords = 101;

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

    /// <summary>At the start of each level.</summary>
    public void OnInit()
    {
        wordList.Clear();
        _tick = REPORT_MIN_INTERVAL;
        _isCurrentLevelNeedToReportWordList = Config.ReportWordlist && IsInPeriod()
            && _levelList.Contains(Data.LevelData.CurrentAbsLevel);
    }

    public void Update(float seconds)
    {
        if (_isCurrentLevelNeedToReportWordList) _tick += seconds;
    }

    public void CollectReportWord(string word)
    {
        if (!_isCurrentLevelNeedToReportWordList) return;
        var waited = _tick;
        _tick = 0;
        if (waited >= REPORT_MIN_INTERVAL && word.Length > REPORT_MIN_WORD_LENGTH && wordList.Count < MostWords && !wordList.Contains(word))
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
            // One level alone is no range.
            for (var level = first; level <= last && first < last; level++) _levelList.Add(level);
        }
        else KeelLog.Log.Error($"level is not right : {range}");
    }

    private bool IsInPeriod()
    {
        if (_dateList.Length < 2) return false;
        var now = Stage.Clock.Now;
        foreach (var window in _timeList)
        {
            if (window.Length < 2) return false;
            var (begin, end) = (_dateList[0] + window[0], _dateList[1] + window[1]);
            if (!TryRead(begin, out var from) || !TryRead(end, out var till))
            {
                KeelLog.Log.Error($"datetime is error : date1 : {begin}  date2 : {end}");
                return false;
            }
            if (from.Date <= now.Date && now.Date <= till.Date && from.TimeOfDay <= now.TimeOfDay && now.TimeOfDay <= till.TimeOfDay) return true;
        }
        return false;
    }

    private static bool TryRead(string text, out DateTime time) =>
        DateTime.TryParseExact(text, "yyyyMMddHH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out time);
}

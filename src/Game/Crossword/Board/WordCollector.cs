namespace Quillet.Game;

/// <summary>Collects the words that the player tries in a level, and reports them at the end. Only active in some levels and at some times.</summary>
public sealed class WordCollector
{
    /// <summary>
    /// The minimum time between two reported words, in seconds. Faster words are left out, because the player was only playing around with the letters.
    /// </summary>
    private const float MinInterval = 0.5f;

    private const int MinLength = 3;
    private const int MaxWords = 101;

    private readonly CollectionSchedule schedule = new(Config);
    private readonly List<string> words = [];
    private float timeSinceLastWord;

    /// <summary>Whether words are collected in this level.</summary>
    private bool isCollecting;

    public IReadOnlyList<string> Words => words;

    private static ReportWordData Config => Data.ReportWordData;

    /// <summary>Called at the start of each level.</summary>
    public void OnInit()
    {
        words.Clear();
        timeSinceLastWord = MinInterval;
        isCollecting = Config.ReportWordlist && schedule.Includes(Data.LevelData.CurrentAbsLevel);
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
}

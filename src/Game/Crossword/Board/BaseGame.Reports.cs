namespace Quillet.Game;

// Measures times and counts during a level, and reports them.
public partial class BaseGame
{
    // In UTC, because summer time can begin or end during a level.
    private DateTimeOffset startTime;
    private DateTimeOffset endTime;

    /// <summary>How long the window was without focus during this level.</summary>
    private TimeSpan timeWithoutFocus;

    /// <summary>When the window lost the focus; null while it has the focus.</summary>
    private DateTimeOffset? focusLostTime;

    // The counts below aren't reset when a new level starts, only when the player leaves the scene.
    public int slideCount { get; set; }

    /// <summary>The number of submitted words, the same as <see cref="slideCount"/>. The report about the level's result uses this name.</summary>
    public int Conjunction { get; set; }

    public int bonusWordCount { get; set; }
    public int openShopTimes { get; set; }
    public int watchVideoCount { get; set; }

    // The moves and butterflies that remain in a butterfly level; -1 in other modes.
    public int leftMove { get; set; } = -1;
    public int ButterfliesLeft { get; set; } = -1;

    /// <summary>Reports that the player left the level unfinished.</summary>
    public void UpLoadNotLevelPassEvent() => ReportResult(Const.DONTWIN, Stage.Clock.UtcNow - startTime);

    /// <summary>Reports that the player has lost the level or given it up.</summary>
    public void UpLoadFailPassEvent() => ReportResult(Const.FAIL, Stage.Clock.UtcNow - startTime);

    protected override void OnFocus(bool focused)
    {
        if (focused && focusLostTime is { } lostTime) timeWithoutFocus += Stage.Clock.UtcNow - lostTime;
        focusLostTime = focused ? null : Stage.Clock.UtcNow;
    }

    private void ReportLevel()
    {
        var seconds = (Stage.Clock.UtcNow - startTime).TotalSeconds;
        ReportDataManager.PlayTime(seconds);
        ReportDataManager.SwipeCount(slideCount);
        ReportDataManager.TimePerSwipe(Math.Round(seconds / slideCount, 2));
        ReportDataManager.CountLevel();
        ReportResult(Const.WIN, endTime - startTime - timeWithoutFocus);
    }

    private void ReportResult(int result, TimeSpan duration) => BQAnalyReport.LevelPass(result, Math.Max((int)duration.TotalSeconds, 0),
        bonusWordCount, openShopTimes, Conjunction, watchVideoCount, leftMove, ButterfliesLeft);
}

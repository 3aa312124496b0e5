namespace Quillet.Game;

// The counts and times of a level, and the reports that contain them.
public partial class BaseGame
{
    private DateTime startTime, endTime;

    /// <summary>How long the window was without focus during this level.</summary>
    private TimeSpan timeWithoutFocus;

    /// <summary>When the window has lost the focus; <see cref="DateTime.MinValue"/> while it has the focus.</summary>
    private DateTime focusLostTime = DateTime.MinValue;

    // These counts aren't reset between levels while the player stays in the scene.
    public int slideCount { get; set; }

    /// <summary>The number of submitted words. It has the same value as <see cref="slideCount"/>, under the name that the result report uses.</summary>
    public int Conjunction { get; set; }

    public int bonusWordCount { get; set; }
    public int openShopTimes { get; set; }
    public int watchVideoCount { get; set; }

    // Moves and butterflies that are left in a garden level; -1 in other modes.
    public int leftMove { get; set; } = -1;
    public int ButterfliesLeft { get; set; } = -1;

    /// <summary>Reports that the player left the level unfinished.</summary>
    public void UpLoadNotLevelPassEvent() => ReportResult(Const.DONTWIN, Stage.Clock.Now - startTime);

    /// <summary>Reports that the player gave the level up.</summary>
    public void UpLoadFailPassEvent() => ReportResult(Const.FAIL, Stage.Clock.Now - startTime);

    protected override void OnFocus(bool focused)
    {
        if (focused && focusLostTime != DateTime.MinValue) timeWithoutFocus += Stage.Clock.Now - focusLostTime;
        focusLostTime = focused ? DateTime.MinValue : Stage.Clock.Now;
    }

    private void ReportLevel()
    {
        var seconds = (Stage.Clock.Now - startTime).TotalSeconds;
        ReportDataManager.PlayTime(seconds);
        ReportDataManager.SwipeCount(slideCount);
        ReportDataManager.TimePerSwipe(Math.Round(seconds / slideCount, 2));
        ReportDataManager.CountLevel();
        ReportResult(Const.WIN, endTime - startTime - timeWithoutFocus);
    }

    private void ReportResult(int result, TimeSpan duration) => BQAnalyReport.LevelPass(result, Math.Max((int)duration.TotalSeconds, 0),
        bonusWordCount, openShopTimes, Conjunction, watchVideoCount, leftMove, ButterfliesLeft);
}

namespace Quillet.Game;

public partial class BaseGame
{
    private DateTime startTime, endTime;
    /// <summary>How long the player was away, and since when they are.</summary>
    private TimeSpan uselessTime;
    private DateTime LoseFocusTime = DateTime.MinValue;

    // Counted since this board was made, not for each level.
    public int slideCount { get; set; }
    public int Conjunction { get; set; }
    public int bonusWordCount { get; set; }
    public int openShopTimes { get; set; }
    public int watchVideoCount { get; set; }

    // -1 outside the butterfly mode.
    public int leftMove { get; set; } = -1;
    public int leftbutterfly { get; set; } = -1;

    /// <summary>The level was left.</summary>
    public void UpLoadNotLevelPassEvent() => ReportResult(Const.DONTWIN, Stage.Clock.Now - startTime);
    /// <summary>The level was given up.</summary>
    public void UpLoadFailPassEvent() => ReportResult(Const.FAIL, Stage.Clock.Now - startTime);

    protected override void OnFocus(bool focused)
    {
        if (focused && LoseFocusTime != DateTime.MinValue) uselessTime += Stage.Clock.Now - LoseFocusTime;
        LoseFocusTime = focused ? DateTime.MinValue : Stage.Clock.Now;
    }

    private void ReportLevel()
    {
        var seconds = (Stage.Clock.Now - startTime).TotalSeconds;
        ReportDataManager.gameplay_time_statistics(seconds);
        ReportDataManager.gameplay_slide_num(slideCount);
        ReportDataManager.gameplay_time_slide(Math.Round(seconds / slideCount, 2));
        ReportDataManager.CountLevel();
        ReportResult(Const.WIN, endTime - startTime - uselessTime);
    }

    private void ReportResult(int result, TimeSpan time) => BQAnalyReport.LevelPass(result, Math.Max((int)time.TotalSeconds, 0),
        bonusWordCount, openShopTimes, Conjunction, watchVideoCount, leftMove, leftbutterfly);
}

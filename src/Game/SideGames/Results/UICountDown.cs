namespace Quillet.Game.SideGames;

/// <summary>
/// Counts down to a point in server time, or for a number of seconds, and calls a handler once at the end. It compares times instead of
/// counting frames, so it stays correct while no frames are drawn.
/// </summary>
public sealed class UICountDown : Label
{
    private DateTime endTime;
    private int shownSeconds = -1;
    private bool isFinished = true;
    /// <summary>The text of the present countdown's end; and one that replaces it for all countdowns.</summary>
    private string endText = "", permanentEndText = "";
    private Action? onFinished;

    public UICountDown() => AddComponent(new Ticker(Refresh));

    /// <param name="endStr">The text at the end; "Finished" if left out.</param>
    public void Show(DateTime pFinishTime, Action? pOnCountDownOver = null, string endStr = "")
    {
        endTime = pFinishTime;
        onFinished = pOnCountDownOver;
        endText = endStr;
        shownSeconds = -1;
        isFinished = false;
        Active = true;
        Refresh();
    }

    public void Show(int pSeconds, string endStr = "", Action? pOnCountDownOver = null) =>
        Show(AppFacade.Instance.ActivityManager.ServerTime.AddSeconds(pSeconds), pOnCountDownOver, endStr);

    public void Finish()
    {
        isFinished = true;
        if (permanentEndText != "") Text = permanentEndText;
        else Text = endText != "" ? endText : "Finished";
        // The handler may start the next countdown, so its own must be removed before.
        var handler = onFinished;
        onFinished = null;
        handler?.Invoke();
    }

    public void Hide() => Active = false;

    /// <summary>Stops the countdown and shows a text, which also appears at the end of all later countdowns.</summary>
    public void CodeSetEndTimeText(string text)
    {
        isFinished = true;
        Text = permanentEndText = text;
    }

    private void Refresh()
    {
        if (isFinished) return;
        var timeLeft = endTime - AppFacade.Instance.ActivityManager.ServerTime;
        var secondsLeft = (int)Math.Clamp(Math.Ceiling(timeLeft.TotalSeconds), 0, int.MaxValue);
        if (secondsLeft == shownSeconds) return;
        shownSeconds = secondsLeft;
        if (secondsLeft == 0) Finish();
        else Text = $"{new CountDownTime(secondsLeft)}";
    }

    private sealed class Ticker(Action refresh) : Component
    {
        protected override void OnUpdate() => refresh();
    }
}

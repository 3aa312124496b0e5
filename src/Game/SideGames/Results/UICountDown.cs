namespace Quillet.Game.SideGames;

/// <summary>
/// Counts down to a point in server time, or for a number of seconds, and calls a handler once at the end. It compares times instead of
/// counting frames, so it stays correct while no frames are drawn.
/// </summary>
public sealed class UICountDown : Label
{
    /// <summary>In server time.</summary>
    private DateTime endTime;

    private int shownSeconds = -1;
    private bool isFinished = true;

    /// <summary>The text at the end of the present countdown.</summary>
    private string endText = "";

    /// <summary>If not empty, this text replaces <see cref="endText"/> in all countdowns.</summary>
    private string permanentEndText = "";

    private Action? onFinished;

    public UICountDown() => AddComponent(new Ticker(Refresh));

    /// <summary>Starts a countdown.</summary>
    /// <param name="endText">The text at the end; "Finished" if left out.</param>
    public void Show(DateTime endTime, Action? onFinished = null, string endText = "")
    {
        this.endTime = endTime;
        this.onFinished = onFinished;
        this.endText = endText;
        shownSeconds = -1;
        isFinished = false;
        Active = true;
        Refresh();
    }

    public void Show(int seconds, string endText = "", Action? onFinished = null) =>
        Show(AppFacade.Instance.ActivityManager.ServerTime.AddSeconds(seconds), onFinished, endText);

    public void Hide() => Active = false;

    /// <summary>Stops the countdown and shows a text, which also appears at the end of all later countdowns.</summary>
    public void CodeSetEndTimeText(string text)
    {
        isFinished = true;
        permanentEndText = text;
        Text = text;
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

    private void Finish()
    {
        isFinished = true;
        if (permanentEndText != "") Text = permanentEndText;
        else Text = endText != "" ? endText : "Finished";
        // Remove the handler before the call, because it may start the next countdown.
        var handler = onFinished;
        onFinished = null;
        handler?.Invoke();
    }

    private sealed class Ticker(Action refresh) : Component
    {
        protected override void OnUpdate() => refresh();
    }
}

namespace Quillet.Game.SideGames;

/// <summary>
/// A label that counts down to a point in time. At the end, it calls a function once. It compares times instead of counting frames, so the countdown
/// stays correct while no frames are drawn.
/// </summary>
public sealed class UICountDown : Label
{
    /// <summary>When the countdown ends, in the server's time.</summary>
    private DateTime endTime;

    private int shownSeconds = -1;
    private bool isFinished = true;

    /// <summary>The text to show at the end of the current countdown.</summary>
    private string endText = "";

    private Action? onFinished;

    public UICountDown() => AddComponent(new Ticker(Refresh));

    /// <summary>Starts a countdown.</summary>
    /// <param name="endText">The text to show at the end.</param>
    public void Show(DateTime endTime, Action? onFinished = null, string endText = "Finished")
    {
        this.endTime = endTime;
        this.onFinished = onFinished;
        this.endText = endText;
        shownSeconds = -1;
        isFinished = false;
        Active = true;
        Refresh();
    }

    public void Show(int seconds, Action? onFinished = null, string endText = "Finished") =>
        Show(AppFacade.Instance.ActivityManager.ServerTime.AddSeconds(seconds), onFinished, endText);

    public void Hide() => Active = false;

    /// <summary>Stops the countdown and shows a text.</summary>
    public void CodeSetEndTimeText(string text)
    {
        isFinished = true;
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
        Text = endText;
        // Clear the field before the call, because the handler may start a new countdown and set the field again.
        var handler = onFinished;
        onFinished = null;
        handler?.Invoke();
    }

    private sealed class Ticker(Action refresh) : Component
    {
        protected override void OnUpdate() => refresh();
    }
}

namespace Quillet.Game.SideGames;

/// <summary>Counts down to a time of the service, or for so many seconds, and calls once when it is over. Also while no frame comes.</summary>
public sealed class UICountDown : Label
{
    private DateTime mFinishTime;
    private int mShownSeconds = -1;
    private bool mFinished = true;
    private string endDesc = "", codeSetEndTimeText = "";
    private Action? mOnCountDownOver;

    public UICountDown() => AddComponent(new Ticks(Step));

    /// <param name="endStr">Stands there when it is over; "Finished" if left out.</param>
    public void Show(DateTime pFinishTime, Action? pOnCountDownOver = null, string endStr = "")
    {
        (mFinishTime, endDesc, mOnCountDownOver, mShownSeconds) = (pFinishTime, endStr, pOnCountDownOver, -1);
        (Active, mFinished) = (true, false);
        Step();
    }

    public void Show(int pSeconds, string endStr = "", Action? pOnCountDownOver = null) =>
        Show(AppFacade.Instance.ActivityManager.ServerTime.AddSeconds(pSeconds), pOnCountDownOver, endStr);

    public void CountDownOver()
    {
        mFinished = true;
        Text = codeSetEndTimeText != "" ? codeSetEndTimeText : endDesc != "" ? endDesc : "Finished";
        var over = mOnCountDownOver;
        mOnCountDownOver = null;
        over?.Invoke();
    }

    public void Hide() => Active = false;

    /// <summary>Stops, and shows that text from now on whenever it is over.</summary>
    public void CodeSetEndTimeText(string text)
    {
        mFinished = true;
        Text = codeSetEndTimeText = text;
    }

    private void Step()
    {
        if (mFinished) return;
        var left = (int)Math.Clamp(Math.Ceiling((mFinishTime - AppFacade.Instance.ActivityManager.ServerTime).TotalSeconds), 0, int.MaxValue);
        if (left == mShownSeconds) return;
        mShownSeconds = left;
        if (left == 0) CountDownOver();
        else Text = $"{new CountDownTime(left)}";
    }

    private sealed class Ticks(Action step) : Component
    {
        protected override void OnUpdate() => step();
    }
}

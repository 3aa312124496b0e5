namespace Quillet.Game.SideGames;

/// <summary>Counts down to a time of the service, or for so many seconds, and calls once when it is over.</summary>
public sealed class UICountDown : Label
{
    private double mRemainSeconds;
    private int mShownSeconds = -1;
    private bool mFinished = true;
    private string endDesc = "", codeSetEndTimeText = "";
    private Action? mOnCountDownOver;

    public UICountDown() => AddComponent(new Ticks(Step));

    /// <param name="endStr">Stands there when it is over; "Finished" if left out.</param>
    public void Show(DateTime pFinishTime, Action? pOnCountDownOver = null, string endStr = "")
    {
        var left = (pFinishTime - AppFacade.Instance.ActivityManager.ServerTime).TotalSeconds;
        Show((int)Math.Clamp(left + 1, 0, int.MaxValue), endStr, pOnCountDownOver);
        if (left <= 0) CountDownOver();
    }

    public void Show(int pSeconds, string endStr = "", Action? pOnCountDownOver = null)
    {
        (mRemainSeconds, endDesc, mOnCountDownOver, mShownSeconds) = (pSeconds, endStr, pOnCountDownOver, -1);
        Active = true;
        mFinished = false;
        Write();
    }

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
        mRemainSeconds -= Stage.Clock.RealDelta;
        if (mRemainSeconds <= 0) CountDownOver();
        else Write();
    }

    private void Write()
    {
        if ((int)mRemainSeconds == mShownSeconds) return;
        mShownSeconds = (int)mRemainSeconds;
        Text = $"{new CountDownTime(mShownSeconds)}";
    }

    private sealed class Ticks(Action step) : Component
    {
        protected override void OnStep() => step();
    }
}

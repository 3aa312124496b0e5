namespace Quillet.Game;

// The time that is left. The end itself comes from the service.
public sealed partial class WeekendRankManager
{
    private readonly List<Action<int>> OnClockProgress = [];
    private bool isTimeCounting;

    private static int Left => localData.IsDuringRank.Value ? (int)Math.Max(0, -XUtils.Since(localData.EndTime.Value).TotalSeconds) : 0;

    /// <param name="listener">Gets the seconds that are left, now and every second.</param>
    public void AddClockProgressEvent(Action<int>? listener)
    {
        if (listener is null) return;
        listener(Left);
        if (!OnClockProgress.Contains(listener)) OnClockProgress.Add(listener);
    }

    public void RemoveClockProgressEvent(Action<int> listener) => OnClockProgress.Remove(listener);

    private IEnumerator<Wait> UpdateClockTime()
    {
        if (isTimeCounting)
        {
            logInfo("重复开启计时");
            yield break;
        }
        logInfo("开启计时");
        isTimeCounting = true;
        while (localData.IsDuringRank.Value)
        {
            Tell();
            yield return Wait.Seconds(1);
        }
        isTimeCounting = false;
        Tell();
        logInfo("结束计时");
    }

    private void Tell() => OnClockProgress.ToList().ForEach(static listener => listener(Left));
}

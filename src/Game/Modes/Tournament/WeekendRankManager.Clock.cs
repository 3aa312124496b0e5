namespace Quillet.Game;

// The time that is left. Beginnings and ends themselves come from the service.
public sealed partial class WeekendRankManager
{
    private const double Patience = 60;

    private readonly List<Action<int>> OnClockProgress = [];
    private bool isTimeCounting;
    private double nextQuestion;

    private static int Left => localData.IsDuringRank.Value ? (int)Math.Max(0, -XUtils.GetTimeSince(localData.EndTime.Value).TotalSeconds) : 0;

    /// <param name="listener">Gets the seconds that are left, now and every second.</param>
    public void AddClockProgressEvent(Action<int>? listener)
    {
        if (listener is null) return;
        listener(Left);
        if (!OnClockProgress.Contains(listener)) OnClockProgress.Add(listener);
    }

    public void RemoveClockProgressEvent(Action<int> listener) => OnClockProgress.Remove(listener);

    /// <summary>Asks the service when a tournament should begin or end by the clock here. The other one can be a little behind.</summary>
    public void RequestConfigWhenDue()
    {
        var due = (localData.IsDuringRank.Value ? localData.EndTime : localData.BeginTime).Value;
        if (due == DateTime.MinValue || XUtils.GetTimeSince(due) < TimeSpan.Zero || Stage.Clock.RealTime < nextQuestion) return;
        nextQuestion = Stage.Clock.RealTime + Patience;
        RequestConfig();
    }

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

namespace Quillet.Game;

// This part counts the time until the tournament ends. When the time is up, the game requests the tournament's state, because only the service decides when the
// tournament is really over.
public sealed partial class WeekendRankManager
{
    /// <summary>When the countdown has ended, the service is asked for the tournament's state, but not more often than every 60 seconds.</summary>
    private const double RequestInterval = 60;

    private readonly List<Action<int>> clockListeners = [];
    private bool isClockRunning;
    private double nextRequestTime;

    private static int SecondsLeft => State.IsDuringRank.Value ? GetSecondsUntil(State.EndTime.Value) : 0;

    /// <summary>Returns how many whole seconds are left until a time; 0 if it has passed.</summary>
    public static int GetSecondsUntil(DateTime time) => (int)Math.Max(0, -XUtils.GetTimeSince(time).TotalSeconds);

    /// <param name="listener">Called at once and then every second, with the number of seconds left in the tournament.</param>
    public void AddClockProgressEvent(Action<int>? listener)
    {
        if (listener is null) return;
        listener(SecondsLeft);
        if (!clockListeners.Contains(listener)) clockListeners.Add(listener);
    }

    public void RemoveClockProgressEvent(Action<int> listener) => clockListeners.Remove(listener);

    /// <summary>
    /// Requests the tournament's state from the service if the tournament should begin or end now. Repeated until the state changes, because the service's
    /// clock may be a little behind.
    /// </summary>
    public void RequestConfigWhenDue()
    {
        var changeTime = (State.IsDuringRank.Value ? State.EndTime : State.BeginTime).Value;
        var isDue = changeTime != DateTime.MinValue && XUtils.GetTimeSince(changeTime) >= TimeSpan.Zero;
        if (!isDue || Stage.Clock.RealTime < nextRequestTime) return;
        nextRequestTime = Stage.Clock.RealTime + RequestInterval;
        RequestConfig();
    }

    private IEnumerator<Wait> RunClock()
    {
        if (isClockRunning)
        {
            // "Countdown started twice"
            logInfo("重复开启计时");
            yield break;
        }
        // "Countdown started"
        logInfo("开启计时");
        isClockRunning = true;
        while (State.IsDuringRank.Value)
        {
            NotifyClockListeners();
            yield return Wait.Seconds(1);
        }
        isClockRunning = false;
        NotifyClockListeners();
        // "Countdown ended"
        logInfo("结束计时");
    }

    private void NotifyClockListeners() => clockListeners.ToList().ForEach(static listener => listener(SecondsLeft));
}

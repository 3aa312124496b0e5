namespace Quillet.Game;

/// <summary>The lives of the butterfly mode and those of the Halloween mode, and since when each are coming back.</summary>
public sealed partial class PlayerData
{
    private static readonly TimeSpan InfinityLifeDefault = TimeSpan.FromMinutes(30);

    /// <summary>
    /// 0 to 3, or 999 for a time without end. Setting 3 ends that time; any other number is ignored while it runs.
    /// </summary>
    public int LifeCount
    {
        get;
        set
        {
            if (value == Const.LifeMaxCount) InfinityLifeStartTime = DateTime.MaxValue;
            else if (value == Const.LifeCountInfinity) InfinityLifeStartTime = Stage.Clock.Now;
            else if (field > Const.LifeMaxCount) return;
            else value = Math.Clamp(value, 0, Const.LifeMaxCount);
            UPlayerPrefs.SetInt(PrefKeys.LifeCount, field = value);
            EventDispatcher.TriggerEvent(GlobalEvents.LifeCountChange);
        }
    } = UPlayerPrefs.GetInt(PrefKeys.LifeCount, Const.LifeMaxCount);

    /// <summary>0 to 3. While the other mode's lives have no end only 3 is taken.</summary>
    public int HalloweenLifeCount
    {
        get;
        set
        {
            if (value != Const.LifeMaxCount && LifeCount > Const.LifeMaxCount) return;
            UPlayerPrefs.SetInt(PrefKeys.HalloweenLifeCount, field = Math.Clamp(value, 0, Const.LifeMaxCount));
            EventDispatcher.TriggerEvent(GlobalEvents.HalloweenLifeCountChange);
        }
    } = UPlayerPrefs.GetInt(PrefKeys.HalloweenLifeCount, Const.LifeMaxCount);

    /// <summary>The largest date when lives can end.</summary>
    public DateTime InfinityLifeStartTime
    {
        get;
        set => UPlayerPrefs.SetDate(PrefKeys.InfinityLifeStartTime, field = value);
    } = UPlayerPrefs.GetDate(PrefKeys.InfinityLifeStartTime, DateTime.MaxValue);

    /// <summary>Stored in minutes, of which only whole ones come back.</summary>
    public TimeSpan InfinityLifeDuration
    {
        get => field == TimeSpan.Zero ? field = ReadInfinityLifeDuration() : field;
        set => UPlayerPrefs.SetDouble(PrefKeys.InfinityLifeDuration, (field = value).TotalMinutes);
    }

    /// <summary>Only ever moves on, but for what <see cref="ReduceRecoveryLifeTime"/> takes off.</summary>
    public DateTime RecoveryLifeStartTime
    {
        get => recoveryLife.Start;
        set => recoveryLife.MoveTo(value);
    }

    public DateTime RecoveryHalloweenLifeStartTime
    {
        get => recoveryHalloweenLife.Start;
        set => recoveryHalloweenLife.MoveTo(value);
    }

    private readonly RecoveryClock recoveryLife = new(PrefKeys.LatestLifeTime);
    private readonly RecoveryClock recoveryHalloweenLife = new(PrefKeys.HalloweenLatestLifeTime);

    /// <summary>Brings the next life that much nearer.</summary>
    public void ReduceRecoveryLifeTime(int minutes) => recoveryLife.Reduce(minutes);
    public void ReduceRecoveryHalloweenLifeTime(int minutes) => recoveryHalloweenLife.Reduce(minutes);

    private static TimeSpan ReadInfinityLifeDuration() => CUtils.TryOrDefault(
        static () => TimeSpan.FromMinutes((long)UPlayerPrefs.GetDouble(PrefKeys.InfinityLifeDuration, InfinityLifeDefault.TotalMinutes)),
        InfinityLifeDefault);

    /// <summary>Since when a life is coming back. Never stored: since it was first asked for.</summary>
    private sealed class RecoveryClock(string key)
    {
        private DateTime? start;

        public DateTime Start => start ??= UPlayerPrefs.GetDate(key, Stage.Clock.Now);

        public void MoveTo(DateTime time)
        {
            if (start is not { } before || XUtils.GetTimeSince(time) < XUtils.GetTimeSince(before)) Set(time);
        }

        public void Reduce(int minutes) => Set(XUtils.GetTimeAgo(XUtils.GetTimeSince(Start) + TimeSpan.FromMinutes(minutes)));

        private void Set(DateTime time) => UPlayerPrefs.SetDate(key, (start = time).Value);
    }
}

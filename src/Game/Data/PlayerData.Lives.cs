namespace Quillet.Game;

// The lives for the gardens (butterfly mode) and for the Halloween nights. Lost lives come back after a while.
public sealed partial class PlayerData
{
    private static readonly TimeSpan DefaultInfinityLifeDuration = TimeSpan.FromMinutes(30);

    private readonly RecoveryClock recoveryLife = new(PrefKeys.LatestLifeTime);
    private readonly RecoveryClock recoveryHalloweenLife = new(PrefKeys.HalloweenLatestLifeTime);

    /// <summary>
    /// The lives for the gardens: 0 to <see cref="Const.LifeMaxCount"/>, or <see cref="Const.LifeCountInfinity"/> while they are unlimited. During
    /// that time, setting lower numbers has no effect. Setting the maximum ends it.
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
            field = value;
            UPlayerPrefs.SetInt(PrefKeys.LifeCount, value);
            EventDispatcher.TriggerEvent(GlobalEvents.LifeCountChange);
        }
    } = UPlayerPrefs.GetInt(PrefKeys.LifeCount, Const.LifeMaxCount);

    /// <summary>The lives for the Halloween nights. While the lives for the gardens are unlimited, only the maximum can be set.</summary>
    public int HalloweenLifeCount
    {
        get;
        set
        {
            if (value != Const.LifeMaxCount && LifeCount > Const.LifeMaxCount) return;
            field = Math.Clamp(value, 0, Const.LifeMaxCount);
            UPlayerPrefs.SetInt(PrefKeys.HalloweenLifeCount, field);
            EventDispatcher.TriggerEvent(GlobalEvents.HalloweenLifeCountChange);
        }
    } = UPlayerPrefs.GetInt(PrefKeys.HalloweenLifeCount, Const.LifeMaxCount);

    /// <summary>When the unlimited lives began; <see cref="DateTime.MaxValue"/> while lives are limited.</summary>
    public DateTime InfinityLifeStartTime
    {
        get;
        set
        {
            field = value;
            UPlayerPrefs.SetDate(PrefKeys.InfinityLifeStartTime, value);
        }
    } = UPlayerPrefs.GetDate(PrefKeys.InfinityLifeStartTime, DateTime.MaxValue);

    /// <summary>How long unlimited lives last. Stored in minutes and rounded down to a whole number when read.</summary>
    public TimeSpan InfinityLifeDuration
    {
        get
        {
            if (field == TimeSpan.Zero) field = ReadInfinityLifeDuration();
            return field;
        }
        set
        {
            field = value;
            UPlayerPrefs.SetDouble(PrefKeys.InfinityLifeDuration, value.TotalMinutes);
        }
    }

    /// <summary>
    /// When the recovery of the next life began. Setting an earlier time has no effect; only <see cref="ReduceRecoveryLifeTime"/> moves it back.
    /// </summary>
    public DateTime RecoveryLifeStartTime
    {
        get => recoveryLife.Start;
        set => recoveryLife.MoveTo(value);
    }

    /// <summary>Like <see cref="RecoveryLifeStartTime"/>, but for the lives of the Halloween nights.</summary>
    public DateTime RecoveryHalloweenLifeStartTime
    {
        get => recoveryHalloweenLife.Start;
        set => recoveryHalloweenLife.MoveTo(value);
    }

    /// <summary>Shortens the wait for the next life.</summary>
    public void ReduceRecoveryLifeTime(int minutes) => recoveryLife.Reduce(minutes);

    public void ReduceRecoveryHalloweenLifeTime(int minutes) => recoveryHalloweenLife.Reduce(minutes);

    private static TimeSpan ReadInfinityLifeDuration() => CUtils.TryOrDefault(
        static () => TimeSpan.FromMinutes((long)UPlayerPrefs.GetDouble(PrefKeys.InfinityLifeDuration, DefaultInfinityLifeDuration.TotalMinutes)),
        DefaultInfinityLifeDuration);

    /// <summary>Stores when the recovery of the next life began. Without a stored value, it begins when the time is first read.</summary>
    private sealed class RecoveryClock(string key)
    {
        private DateTime? start;

        public DateTime Start => start ??= UPlayerPrefs.GetDate(key, Stage.Clock.Now);

        public void MoveTo(DateTime time)
        {
            if (start is not { } current || XUtils.GetTimeSince(time) < XUtils.GetTimeSince(current)) Set(time);
        }

        public void Reduce(int minutes) => Set(XUtils.GetTimeAgo(XUtils.GetTimeSince(Start) + TimeSpan.FromMinutes(minutes)));

        private void Set(DateTime time)
        {
            start = time;
            UPlayerPrefs.SetDate(key, time);
        }
    }
}

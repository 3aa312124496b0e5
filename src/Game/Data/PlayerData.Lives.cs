namespace Quillet.Game;

// This part stores the player's lives for the gardens (butterfly mode) and for the Halloween levels. Lost lives come back after a while.
public sealed partial class PlayerData
{
    private static readonly TimeSpan DefaultInfinityLifeDuration = TimeSpan.FromMinutes(30);

    private readonly RecoveryClock recoveryLife = new(PrefKeys.LatestLifeTime);
    private readonly RecoveryClock recoveryHalloweenLife = new(PrefKeys.HalloweenLatestLifeTime);

    /// <summary>
    /// The number of lives for the gardens: 0 to <see cref="Const.LifeMaxCount"/>, or <see cref="Const.LifeCountInfinity"/> while they are unlimited.
    /// Setting the maximum ends unlimited lives. Until then, setting a lower number has no effect.
    /// </summary>
    public int LifeCount
    {
        get;
        set
        {
            if (value == Const.LifeMaxCount) InfinityLifeStartTime = DateTime.MaxValue;
            else if (value == Const.LifeCountInfinity) InfinityLifeStartTime = Stage.Clock.Now;
            else if (HasUnlimitedLives) return;
            else value = Math.Clamp(value, 0, Const.LifeMaxCount);
            field = value;
            UPlayerPrefs.SetInt(PrefKeys.LifeCount, value);
            EventDispatcher.TriggerEvent(GlobalEvents.LifeCountChange);
        }
    } = UPlayerPrefs.GetInt(PrefKeys.LifeCount, Const.LifeMaxCount);

    /// <summary>The number of lives for the Halloween levels. While the player has unlimited lives, lower numbers than the maximum are ignored.</summary>
    public int HalloweenLifeCount
    {
        get;
        set
        {
            if (value != Const.LifeMaxCount && HasUnlimitedLives) return;
            field = Math.Clamp(value, 0, Const.LifeMaxCount);
            UPlayerPrefs.SetInt(PrefKeys.HalloweenLifeCount, field);
            EventDispatcher.TriggerEvent(GlobalEvents.HalloweenLifeCountChange);
        }
    } = UPlayerPrefs.GetInt(PrefKeys.HalloweenLifeCount, Const.LifeMaxCount);

    /// <summary>When the player's unlimited lives began; <see cref="DateTime.MaxValue"/> if lives are limited.</summary>
    public DateTime InfinityLifeStartTime
    {
        get;
        set
        {
            field = value;
            UPlayerPrefs.SetDate(PrefKeys.InfinityLifeStartTime, value);
        }
    } = UPlayerPrefs.GetDate(PrefKeys.InfinityLifeStartTime, DateTime.MaxValue);

    /// <summary>How long unlimited lives last. Stored in minutes, and rounded down to whole minutes when the stored value is read.</summary>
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
    /// When the next life began to recover. Setting an earlier time has no effect. Use <see cref="ReduceRecoveryLifeTime"/> for that.
    /// </summary>
    public DateTime RecoveryLifeStartTime
    {
        get => recoveryLife.Start;
        set => recoveryLife.MoveTo(value);
    }

    /// <summary>When the next life for the Halloween levels began to recover.</summary>
    public DateTime RecoveryHalloweenLifeStartTime
    {
        get => recoveryHalloweenLife.Start;
        set => recoveryHalloweenLife.MoveTo(value);
    }

    private bool HasUnlimitedLives => LifeCount > Const.LifeMaxCount;

    /// <summary>Shortens the wait for the next life.</summary>
    public void ReduceRecoveryLifeTime(int minutes) => recoveryLife.Reduce(minutes);

    public void ReduceRecoveryHalloweenLifeTime(int minutes) => recoveryHalloweenLife.Reduce(minutes);

    private static TimeSpan ReadInfinityLifeDuration() => CUtils.TryOrDefault(
        static () => TimeSpan.FromMinutes((long)UPlayerPrefs.GetDouble(PrefKeys.InfinityLifeDuration, DefaultInfinityLifeDuration.TotalMinutes)),
        DefaultInfinityLifeDuration);

    /// <summary>Stores when the next life began to recover. If nothing is stored, the recovery begins when the time is first read.</summary>
    private sealed class RecoveryClock(string key)
    {
        private DateTime? start;

        public DateTime Start => start ??= UPlayerPrefs.GetDate(key, Stage.Clock.Now);

        public void MoveTo(DateTime time)
        {
            var isLater = start is null || XUtils.GetTimeSince(time) < XUtils.GetTimeSince(start.Value);
            if (isLater) Set(time);
        }

        public void Reduce(int minutes) => Set(XUtils.GetTimeAgo(XUtils.GetTimeSince(Start) + TimeSpan.FromMinutes(minutes)));

        private void Set(DateTime time)
        {
            start = time;
            UPlayerPrefs.SetDate(key, time);
        }
    }
}

namespace Quillet.Game;

// This part stores the player's lives for the gardens (butterfly mode) and for the Halloween levels. Lost lives come back after a while.
public sealed partial class PlayerData
{
    private static readonly TimeSpan DefaultInfinityLifeDuration = TimeSpan.FromMinutes(30);

    private readonly LifeRecovery gardenRecovery = new(PrefKeys.LatestLifeTime);
    private readonly LifeRecovery halloweenRecovery = new(PrefKeys.HalloweenLatestLifeTime);

    // ---- the gardens ----

    /// <summary>
    /// The number of lives for the gardens, from 0 to <see cref="Const.LifeMaxCount"/>. <see cref="Const.LifeCountInfinity"/> stands for unlimited
    /// lives. They only end when the maximum is set.
    /// </summary>
    public int LifeCount
    {
        get;
        set
        {
            var isUnlimited = value == Const.LifeCountInfinity;
            var isFull = value == Const.LifeMaxCount;
            if (HasUnlimitedLives && !isUnlimited && !isFull) return;
            if (isUnlimited) InfinityLifeStartTime = Stage.Clock.Now;
            if (isFull) InfinityLifeStartTime = DateTime.MaxValue;
            field = isUnlimited ? value : Math.Clamp(value, 0, Const.LifeMaxCount);
            UPlayerPrefs.SetInt(PrefKeys.LifeCount, field);
            EventDispatcher.TriggerEvent(GlobalEvents.LifeCountChange);
        }
    } = UPlayerPrefs.GetInt(PrefKeys.LifeCount, Const.LifeMaxCount);

    /// <summary>When the next life began to recover. Earlier times than the current one are ignored; <see cref="ReduceRecoveryLifeTime"/> sets them.</summary>
    public DateTime RecoveryLifeStartTime { get => gardenRecovery.Start; set => gardenRecovery.Postpone(value); }

    /// <summary>Shortens the wait for the next life.</summary>
    public void ReduceRecoveryLifeTime(int minutes) => gardenRecovery.Shorten(minutes);

    // ---- unlimited lives ----

    private bool HasUnlimitedLives => LifeCount > Const.LifeMaxCount;

    /// <summary>When the player's unlimited lives began; <see cref="DateTime.MaxValue"/> if lives are limited.</summary>
    public DateTime InfinityLifeStartTime { get; set => UPlayerPrefs.SetDate(PrefKeys.InfinityLifeStartTime, field = value); } =
        UPlayerPrefs.GetDate(PrefKeys.InfinityLifeStartTime, DateTime.MaxValue);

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

    private static TimeSpan ReadInfinityLifeDuration() => CUtils.TryOrDefault(
        static () => TimeSpan.FromMinutes((long)UPlayerPrefs.GetDouble(PrefKeys.InfinityLifeDuration, DefaultInfinityLifeDuration.TotalMinutes)),
        DefaultInfinityLifeDuration);

    // ---- the Halloween levels ----

    /// <summary>The number of lives for the Halloween levels. While the player has unlimited lives, it can only be set to the maximum.</summary>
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

    /// <inheritdoc cref="RecoveryLifeStartTime"/>
    public DateTime RecoveryHalloweenLifeStartTime { get => halloweenRecovery.Start; set => halloweenRecovery.Postpone(value); }

    /// <inheritdoc cref="ReduceRecoveryLifeTime"/>
    public void ReduceRecoveryHalloweenLifeTime(int minutes) => halloweenRecovery.Shorten(minutes);
}

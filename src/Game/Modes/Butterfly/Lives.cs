namespace Quillet.Game;

/// <summary>
/// The player's lives in a mode with butterflies. A level takes a life, which comes back with a win. Missing lives recover with time, or can be bought or
/// earned with a video.
/// </summary>
public abstract class Lives
{
    public static readonly TimeSpan RecoveryDuration = TimeSpan.FromMinutes(30);

    /// <summary>The lives of the mode that is played or was played last, if it has lives; otherwise those of the gardens.</summary>
    public static Lives Current => ButterflyMode.CurrentOrDefault.Lives;

    public abstract int Count { get; set; }

    /// <summary>When the recovery of the next life started. Setting an earlier time is ignored; <see cref="ReduceRecoveryTime"/> moves it back.</summary>
    public abstract DateTime RecoveryStartTime { get; set; }

    /// <summary>Shortens the wait for the next life.</summary>
    public abstract void ReduceRecoveryTime(int minutes);

    /// <summary>The price of three lives, in coins.</summary>
    public abstract int Price { get; }

    /// <summary>The source to report when the shop opens because the player can't afford lives.</summary>
    public abstract StoreDialog.OpenSource ShopSource { get; }

    /// <summary>The dialog that offers lives.</summary>
    public abstract DialogType BuyDialog { get; }

    public abstract bool IsVideoAvailable { get; }
    public abstract void ShowVideo();

    /// <summary>How many videos the player has watched for lives of this kind.</summary>
    public abstract int WatchedVideoCount { get; set; }

    /// <summary>Returns by how many minutes a video shortens the wait for the next life.</summary>
    /// <param name="index">0 for the second video, as the first one gives a whole life.</param>
    protected abstract int GetVideoMinutes(int index);

    /// <summary>The names that reports use for lives that have recovered, were bought, or were earned with a video.</summary>
    public abstract (string Natural, string Bought, string Video) ReportSources { get; }

    /// <summary>Reports that the player was offered more lives.</summary>
    public virtual void ReportOffer(bool isVideoOffered) { }

    /// <summary>Reports that the player closed the offer.</summary>
    public abstract void ReportOfferClosed();

    public virtual bool IsInfinite => false;

    /// <summary>The start of the time that <see cref="TimeToNextLife"/> counts down. While the player has infinite lives, this is when they began.</summary>
    protected virtual DateTime CountdownStart => RecoveryStartTime;

    public TimeSpan TimeToNextLife
    {
        get
        {
            var timeLeft = RecoveryDuration - XUtils.GetTimeSince(CountdownStart);
            return timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
        }
    }

    /// <summary>How much sooner the next life comes after a video; 0 for the first video, which gives a life at once.</summary>
    public int MinutesSavedByVideo => WatchedVideoCount > 0 ? GetVideoMinutes(WatchedVideoCount - 1) : 0;

    /// <summary>Takes a life for a level. If the player had all lives, the recovery of the next one starts now.</summary>
    public void UseLife()
    {
        if (Count == Const.LifeMaxCount) RecoveryStartTime = Stage.Clock.Now;
        Count--;
    }

    /// <summary>Adds a life for each full period since the recovery started. The remaining time counts towards the next life.</summary>
    public virtual void Recover()
    {
        var elapsed = XUtils.GetTimeSince(RecoveryStartTime);
        // If the clock was set back, the recovery starts now, so that the player doesn't have to wait longer than usual.
        if (elapsed < TimeSpan.Zero) ReduceRecoveryTime((int)Math.Ceiling(-elapsed.TotalMinutes));
        var periods = (int)Math.Max(elapsed / RecoveryDuration, 0);
        if (periods == 0) return;
        var previousCount = Count;
        // Set before the count, since event handlers for the new count read this time.
        RecoveryStartTime = XUtils.GetTimeAgo(elapsed - periods * RecoveryDuration);
        Count = previousCount + Math.Min(periods, Const.LifeMaxCount);
        if (previousCount < Const.LifeMaxCount) ReportReceived(periods, ReportSources.Natural);
    }

    /// <summary>Reports new lives.</summary>
    /// <param name="source">One of the <see cref="ReportSources"/>.</param>
    public static void ReportReceived(int count, string source) =>
        BQAnalyReport.Output(
            lives: count, rebirths: 0, hint1: 0, hint2: 0, hint3: 0, coins: 0,
            source: source, item: "", money: "", payType: "", isInGame: 0);
}

/// <summary>The lives of the gardens. For a limited time they can be infinite.</summary>
public sealed class GardenLives : Lives
{
    private static PlayerData Player => Data.PlayerData;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override int Count { get => Player.LifeCount; set => Player.LifeCount = value; }
    public override DateTime RecoveryStartTime { get => Player.RecoveryLifeStartTime; set => Player.RecoveryLifeStartTime = value; }
    public override void ReduceRecoveryTime(int minutes) => Player.ReduceRecoveryLifeTime(minutes);

    public override int Price => Data.ButterflyData.LifeCoin;
    public override StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.BuyLife;
    public override DialogType BuyDialog => DialogType.BuyLifeDialog;

    public override bool IsVideoAvailable => Ads.ButterFlyVideoIsAvailable();
    public override void ShowVideo() => Ads.ShowButterFlyRewardVideo();
    public override int WatchedVideoCount { get => Player.ButterflyVideoShowTimes; set => Player.ButterflyVideoShowTimes = value; }
    protected override int GetVideoMinutes(int index) => AdManager.GetButterFlyRewardTime(index);

    public override (string Natural, string Bought, string Video) ReportSources => ("natureRecovery", "coinRecovery", "butterfly_buylife_ad");

    public override void ReportOfferClosed() => ReportDataManager.ButterflyLifeClose();

    public override bool IsInfinite => Count == Const.LifeCountInfinity;
    protected override DateTime CountdownStart => IsInfinite ? Player.InfinityLifeStartTime : RecoveryStartTime;

    public override void Recover()
    {
        if (!IsInfinite) base.Recover();
        else if (XUtils.GetTimeSince(Player.InfinityLifeStartTime) > RecoveryDuration) Count = Const.LifeMaxCount;
    }
}

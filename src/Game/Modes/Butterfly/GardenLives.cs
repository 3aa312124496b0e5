/*
 * Connects the shared life rules in Lives to the gardens' stored player data, configured price,
 * video ads and report names. The base class calculates recovery and waiting time from the values
 * supplied here. Infinite lives are a special value of the stored count, and they switch both the
 * countdown and Recover to their own start time.
 */
namespace Quillet.Game;

/// <summary>The lives for the gardens. They can also be infinite for a limited time, but nothing in the game gives infinite lives.</summary>
public sealed class GardenLives : Lives
{
    private static PlayerData Player => Data.PlayerData;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override int Count { get => Player.LifeCount; set => Player.LifeCount = value; }
    protected override DateTime RecoveryStartTime => Player.RecoveryLifeStartTime;
    protected override void PostponeRecovery(DateTime startTime) => Player.RecoveryLifeStartTime = startTime;
    public override void ShortenWait(int minutes) => Player.ReduceRecoveryLifeTime(minutes);

    public override int Price => Data.ButterflyData.LifeCoin;
    public override StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.BuyLife;
    public override DialogType BuyDialog => DialogType.BuyLifeDialog;

    public override bool IsVideoAvailable => Ads.ButterFlyVideoIsAvailable();
    public override void ShowVideo() => Ads.ShowButterFlyRewardVideo();
    public override int WatchedVideoCount { get => Player.ButterflyVideoShowTimes; set => Player.ButterflyVideoShowTimes = value; }
    /// <summary>
    /// The base class passes the watched count minus one, so after three videos the index is 2.
    /// </summary>
    protected override int GetVideoMinutes(int index) => AdManager.GetButterFlyRewardTime(index);

    public override (string Natural, string Bought, string Video) ReportSources => ("natureRecovery", "coinRecovery", "butterfly_buylife_ad");

    public override string SpendingReportName => Const.BuyLife;
    public override void ReportOfferClosed() => ReportDataManager.ButterflyLifeClose();

    public override bool IsInfinite => Count == Const.LifeCountInfinity;
    /// <summary>
    /// If infinite lives began 10 minutes ago, TimeToNextLife gives the 20 minutes they still last.
    /// </summary>
    protected override DateTime CountdownStart => IsInfinite ? Player.InfinityLifeStartTime : RecoveryStartTime;

    public override void Recover()
    {
        // Infinite lives don't recover. Once more than RecoveryDuration has passed since they
        // began, the count becomes the normal maximum, which also ends IsInfinite.
        if (!IsInfinite) base.Recover();
        else if (XUtils.GetTimeSince(Player.InfinityLifeStartTime) > RecoveryDuration) Count = Const.LifeMaxCount;
    }
}

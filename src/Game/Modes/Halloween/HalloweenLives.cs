/*
 * Connects the general rules for lives in the base class to the Halloween event. It keeps no state
 * of its own: the count, the recovery time and the watched videos are in the player's data, the
 * price is in the event's configuration, and videos go through the ad manager. Separate instances
 * therefore work on the same lives.
 */
namespace Quillet.Game;

/// <summary>The lives for the Halloween event.</summary>
public sealed class HalloweenLives : Lives
{
    private static PlayerData Player => Data.PlayerData;
    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    public override int Count { get => Player.HalloweenLifeCount; set => Player.HalloweenLifeCount = value; }
    protected override DateTime RecoveryStartTime => Player.RecoveryHalloweenLifeStartTime;
    /// <summary>
    /// Writes the same value that RecoveryStartTime reads, so the new start applies from the next
    /// read.
    /// </summary>
    protected override void PostponeRecovery(DateTime startTime) => Player.RecoveryHalloweenLifeStartTime = startTime;
    public override void ShortenWait(int minutes) => Player.ReduceRecoveryHalloweenLifeTime(minutes);

    /// <summary>
    /// Read from the configuration on each access, so a newly loaded price takes effect without a
    /// new instance.
    /// </summary>
    public override int Price => Data.BigActivitysdata.Config.lifePrice;
    public override StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.HalloweenBuyLife;
    public override DialogType BuyDialog => DialogType.HalloweenBuyLifeDialog;

    public override bool IsVideoAvailable => Ads.HalloweenLifeVideoIsAvailable();
    public override void ShowVideo() => Ads.ShowHalloweenLifeRewardVideo();
    public override int WatchedVideoCount { get => Player.HalloweenLifeVideoShowTimes; set => Player.HalloweenLifeVideoShowTimes = value; }
    protected override int GetVideoMinutes(int index) => AdManager.GetHalloweenRewardTime(index);

    public override string SpendingReportName => Const.Holiday_BuyLife;
    public override void ReportOffer(bool isVideoOffered) => ReportDataManager.HolidayLifePopup(isVideoOffered);
    public override void ReportOfferClosed() => ReportDataManager.HolidayAdClosed();

    public override (string Natural, string Bought, string Video) ReportSources => ("holiday_natureRecovery", "holiday_coinRecovery", "halloween_buylife_ad");
}

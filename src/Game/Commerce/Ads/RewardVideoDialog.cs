/*
 * Serves two video places with one dialog: its type picks the place, and with it the coin amount
 * in the text, the reports and the video that Watch starts.
 */
namespace Quillet.Game;

/// <summary>Offers coins for a video, either after the player has left the shop or when the player is short of coins.</summary>
public sealed class RewardVideoDialog : Dialog
{
    private readonly Paragraph description = new("");

    private static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>
    /// Any other dialog type counts as the offer for a player who is short of coins.
    /// </summary>
    private bool IsAfterShop => dialogType == DialogType.RewardVideoDialog;

    protected override Node CreateView() => new Card("Free coins", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-clapper", Size = (170, 170) },
            description,
            new Button(Theme.Green, "Watch") { Name = "Watch", Click = Once(Watch) },
        ],
    };

    public override void RefreshData()
    {
        // Both names need an entry in VideoPlace.All, since a null from Find would throw on the
        // next line. Without a configuration, RewardCoins gets 0.
        var place = VideoPlace.Find(IsAfterShop ? AdManager.REWARD_SHOP : AdManager.REWARD_LACKCOIN)!;
        description.Text = string.Format(LanguageManager.Get("WatchVideo_Des_Coin_part2"), AdManager.RewardCoins(place.Config?.RewardCoin ?? 0));
        if (IsAfterShop) ReportDataManager.RewardVideoPopup();
    }

    public override void CloseButton()
    {
        if (isShowing && IsAfterShop) ReportDataManager.ShopRewardVideoDigClose();
        base.CloseButton();
    }

    private void Watch()
    {
        if (IsAfterShop) Ads.ShowShopRewardVideo();
        else Ads.ShowLackCoinRewardVideo();
        Close();
    }
}

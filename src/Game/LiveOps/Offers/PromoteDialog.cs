namespace Quillet.Game;

/// <summary>The dialog with the gift pack that the server offers to this player.</summary>
public class PromoteDialog : OfferDialog
{
    protected override string Title => "Gift pack";
    protected override Tone Tone => Theme.Gold;

    protected override IEnumerable<Pack> CreatePacks()
    {
        if (DataManager.GiftData is { Item: { } item } offer)
            yield return new(item, "shop/pack-2", IsBought: offer.BuyStatus);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ReportDataManager.FirstPromoteDialogShow();
    }

    /// <summary>Called when the player declines the offer with the close button.</summary>
    public override void CloseButton()
    {
        if (!isShowing || IsBusy) return;
        base.CloseButton();
        if (Packs.Count > 0) OfferVideo();
    }

    /// <summary>Offers a video that brings coins. Only for players who have few coins and have closed several offers.</summary>
    public static void OfferVideo()
    {
        if (Data.BusinessData.ConfigData.ADsConfig.LackCoinRewardVideoConfig is not { } config) return;
        if (Data.CurrencyData.CurrentBalance >= config.LackCoins) return;
        Data.PlayerData.LackCoinsClose++;
        if (Data.PlayerData.LackCoinsClose < config.CloseTimes) return;
        var ads = AppFacade.Instance.GetAdManager;
        if (ads.LackCoinVideoIsAvailable()) DialogController.Instance?.ShowDialog(DialogType.PromoteVideoDialog);
        else ads.LoadRewardVideo();
    }
}

/// <summary>The dialog of the limited sale, which offers one pack for some hours. The pack depends on the player's purchases so far.</summary>
public sealed class LimitSaleDialog : PromoteDialog
{
    protected override string Title => "Today only";
    protected override PayType PayType => PayType.limitsale;
    protected override int SecondsLeft => PromoteController.Instance.limitSaleRemainingTime;

    protected override IEnumerable<Pack> CreatePacks()
    {
        if (Data.BusinessData.ConfigData.IapStore is { } store && PromoteController.FindLimitedOffer(store) is { } item)
            yield return new(item, "shop/pack-3");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleEnd, OnLimitSaleEnd);
    }

    private void OnLimitSaleEnd()
    {
        // While the player is buying the pack, the dialog stays open so that the purchase can be completed.
        if (!IsBusy) Close();
    }
}

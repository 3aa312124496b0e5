namespace Quillet.Game;

/// <summary>Offers the gift pack that the server has sent.</summary>
public class PromoteDialog : OfferDialog
{
    protected override string Title => "Gift pack";
    protected override Tone Tone => Theme.Gold;

    protected override IEnumerable<Pack> CreatePacks()
    {
        if (DataManager.GiftData is { Item: { } item } offer) yield return new(item, "shop/pack-2", IsBought: offer.BuyStatus);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ReportDataManager.FirstPromoteDialogShow();
    }

    /// <summary>Closes the dialog. A player with few coins who has closed several offers gets the chance to earn coins with a video.</summary>
    public override void CloseButton()
    {
        if (!isShowing || IsBusy) return;
        base.CloseButton();
        if (Packs.Count == 0) return;
        if (Data.BusinessData.ConfigData.ADsConfig.LackCoinRewardVideoConfig is not { } video || Data.CurrencyData.CurrentBalance >= video.LackCoins) return;
        Data.PlayerData.LackCoinsClose++;
        if (Data.PlayerData.LackCoinsClose < video.CloseTimes) return;
        var ads = AppFacade.Instance.GetAdManager;
        if (ads.LackCoinVideoIsAvailable()) DialogController.instance?.ShowDialog(DialogType.PromoteVideoDialog);
        else ads.LoadRewardVideo();
    }
}

/// <summary>The limited sale: offers a pack that fits the player's purchases, for some hours.</summary>
public sealed class LimitSaleDialog : PromoteDialog
{
    protected override string Title => "Today only";
    protected override PayType PayType => PayType.limitsale;
    protected override int SecondsLeft => PromoteController.Instance.limitSaleRemainingTime;

    protected override IEnumerable<Pack> CreatePacks()
    {
        if (Data.BusinessData.ConfigData.IapStore is { } store && PromoteController.FindLimitedOffer(store) is { } item) yield return new(item, "shop/pack-3");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EventDispatcher.AddEventListener(GlobalEvents.LimitSaleEnd, OnLimitSaleEnd);
    }

    private void OnLimitSaleEnd()
    {
        // A purchase that has begun can still be completed.
        if (!IsBusy) Close();
    }
}

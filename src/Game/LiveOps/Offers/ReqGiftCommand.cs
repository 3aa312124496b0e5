/*
 * Sends the server a request on each Execute and passes the answer to one shared response handler,
 * which Initialize registers and Release removes. Purchases made meanwhile are recorded by
 * OnBought, so the next request reports them.
 */
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Requests the special offers for this player from the server. Until the server has responded, there are no offers.</summary>
public sealed class ReqGiftCommand : ICommand
{
    private readonly OfferResponseHandler responseHandler = new();
    private readonly ReqGiftData request = new()
    {
        DeviceId = PlatformUtil.GetDeviceId(),
        Version = GameSetting.BuildVersion,
        platform = GameSetting.AndroidTag,
    };

    private static NetworkManager Network => AppFacade.Instance.GetNetworkManager;

    object? ICommand.Argument { get; set; }

    public void Initialize()
    {
        Network.SetHandler(responseHandler);
        // The handler's ApplyResponse also runs on these events, not only when a message arrives.
        // Release must unsubscribe through the same handler instance, or the listeners would stay
        // registered.
        foreach (var configEvent in BusinessConfigManager.ChangeEvents)
            EventDispatcher.AddEventListener(configEvent, responseHandler.ApplyResponse);
        EventDispatcher.AddEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
    }

    public void Release()
    {
        Network.RemoveHandler(responseHandler);
        foreach (var configEvent in BusinessConfigManager.ChangeEvents)
            EventDispatcher.RemoveEventListener(configEvent, responseHandler.ApplyResponse);
        EventDispatcher.RemoveEventListener<IapItem>(GlobalEvents.PurchaseSuccessful, OnBought);
    }

    public void Execute()
    {
        // Clearing both fields before sending ends the display of earlier offers: with no packs,
        // SaleActivityData.IsRunning is false.
        DataManager.GiftData = null;
        DataManager.ActivatyGiftData = null;
        // The request object is reused, so the bought ids must be read anew for each sending.
        request.Bought = Data.SaleActivityData.BoughtOfferIds;
        Network.SetUrl(URLSetting.SERVER_GIFT_URL);
        Network.SendMessage(OfferResponseHandler.MessageCode, request);
    }

    private static void OnBought(IapItem item)
    {
        if (item.Offer is { } offer) Data.SaleActivityData.MarkAsBought(offer);
    }
}

/*
 * Makes packs that are sold once available again, at most once in each period set by the server.
 * Three events lead to the same handler, which checks that both configurations are ready and the
 * period is running, then resets the purchases in the player's shop data.
 */
namespace Quillet.Game;

/// <summary>Looks after what was bought: packs that are sold once come back from time to time.</summary>
public sealed class PurchaserManager : Component
{
    private static DataManager Data => AppFacade.Instance.GetDataManager;

    /// <summary>Whether packs come back now: once in the time that the server gives.</summary>
    public static bool isNeedRefreshOnceOffer()
    {
        // Only a request that is unsent or still running is refused here, so a finished one passes
        // even if it failed.
        if (Data.BusinessData.RequestTextState is RequestState.None or RequestState.Requesting) return Refuse("未加载完商业化配置，不刷新");
        if (!Data.ProcessData.GetMainConfig || Data.SourceData is not { } server) return Refuse("未加载完主配置，不刷新");
        if (server.ShopData is not { RefreshStartTime: { } from, RefreshEndTime: { } to }) return Refuse("刷新时间段未配置，不刷新");
        // The fallbacks are extremes that no real period uses, so the next line can recognize an
        // unreadable time by them.
        var (start, end) = (CUtils.ConvertTime(from, DateTime.MaxValue), CUtils.ConvertTime(to, DateTime.MinValue));
        if (start == DateTime.MaxValue || end == DateTime.MinValue) return Refuse("刷新时间段格式错误，不刷新");
        var now = Stage.Clock.Now;
        // With a period from day 10 to day 20, a last refresh on day 5 allows another, but one on
        // day 12 doesn't.
        return (start < now && now < end && Data.ShopData.LastOnceOfferRefreshTime < start) || Refuse("不满足刷新条件");
    }

    protected override void OnCreate()
    {
        // The configurations can arrive in either order, so each arrival tries again and the
        // earlier attempts are refused.
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.BusinessConfigDataRequestFail, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.LoadServerJson, Refresh);
    }

    protected override void OnDestroy()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.BusinessConfigDataRequestSuccess, Refresh);
        EventDispatcher.RemoveEventListener(GlobalEvents.BusinessConfigDataRequestFail, Refresh);
        EventDispatcher.RemoveEventListener(GlobalEvents.LoadServerJson, Refresh);
    }

    private static void Refresh()
    {
        if (Data.BusinessData.ConfigData.IapStore is not { } store || !isNeedRefreshOnceOffer()) return;
        Data.ShopData.ResetOncePurchasedItems(store);
        store.Learn(Data.ShopData);
        KeelLog.Log.Info("礼包刷新完成" + Data.BusinessData.PlayerTag);
    }

    private static bool Refuse(string why)
    {
        // Returns false so that callers can log the reason and refuse in one expression.
        KeelLog.Log.Info(why);
        return false;
    }
}

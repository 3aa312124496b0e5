namespace Quillet.Game;

/// <summary>Makes offers that the player has bought available again, once in each period that the server sets.</summary>
public static class OfferRefresh
{
    private static PurchaseData Purchases => Data.ShopData;

    /// <summary>Refreshes the offers if that is due. Called when one of the server's configurations has arrived.</summary>
    public static void Update()
    {
        if (Data.BusinessData.ConfigData.IapStore is not { } store || !IsDue()) return;
        Purchases.ResetOncePurchasedItems(store);
        store.UpdateItems(Purchases);
        // "The packs have been refreshed", with the player's segment
        KeelLog.Log.Info("礼包刷新完成" + Data.BusinessData.PlayerTag);
    }

    public static bool IsDue()
    {
        // "The shop's configuration hasn't been loaded, no refresh"
        if (Data.BusinessData.RequestTextState is RequestState.None or RequestState.Requesting) return Refuse("未加载完商业化配置，不刷新");
        // "The main configuration hasn't been loaded, no refresh"
        if (!Data.ProcessData.GetMainConfig || Data.SourceData is not { } server) return Refuse("未加载完主配置，不刷新");
        // "No period is configured, no refresh"
        if (server.ShopData is not { RefreshStartTime: { } from, RefreshEndTime: { } to }) return Refuse("刷新时间段未配置，不刷新");
        var start = CUtils.ConvertTime(from, DateTime.MaxValue);
        var end = CUtils.ConvertTime(to, DateTime.MinValue);
        // "The configured period can't be read, no refresh"
        if (start == DateTime.MaxValue || end == DateTime.MinValue) return Refuse("刷新时间段格式错误，不刷新");
        var now = Stage.Clock.Now;
        var isInPeriod = start < now && now < end;
        // If the computer's clock was ahead during the last refresh, the stored time of that refresh is in the future. Such a time is ignored,
        // because it would delay the next refresh.
        var wasRefreshed = Purchases.LastOnceOfferRefreshTime >= start && Purchases.LastOnceOfferRefreshTime <= now;
        if (isInPeriod && !wasRefreshed) return true;
        // "The conditions for a refresh aren't met"
        return Refuse("不满足刷新条件");
    }

    /// <summary>Logs why offers aren't refreshed, and returns false.</summary>
    private static bool Refuse(string reason)
    {
        KeelLog.Log.Info(reason);
        return false;
    }
}

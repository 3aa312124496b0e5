using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Requests the list of segments, which are groups of players, with the address of each segment's configuration. Texts such as "pos1" tell the readers of the
/// game's reports which step was reached.
/// </summary>
internal static class SegmentUrls
{
    private const float TimeoutSeconds = 10;

    private static BusinessData Business => Data.BusinessData;
    private static bool HasTimedOut => Business.RequestUrlState == RequestState.RequestTimeOut;

    /// <param name="timerOwner">While this object exists, the request can time out.</param>
    public static void Load(object timerOwner)
    {
        Business.RequestUrlState = RequestState.Requesting;
        TimersManager.SetTimer(timerOwner, TimeoutSeconds, OnTimedOut);
        var request = new Request(Const.NetSurperUrl) { Form = WWWFormUtils.GetBusinessForm(Data.ShopData.StoreId, Data.ShopData.RandId) };
        ServiceClient.Send<DataResponse<NetConfigData>>(request, OnReceived, OnFailed);
        ReportDataManager.RequestBusinessStart("pos1");
    }

    private static void OnTimedOut()
    {
        if (Business.RequestUrlState != RequestState.Requesting) return;
        // In English: "The request for the addresses has timed out"
        KeelLog.Log.Info("商业化url请求超时.");
        Business.RequestUrlState = RequestState.RequestTimeOut;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadFail);
        ReportDataManager.RequestBusinessTimeOut("pos1");
    }

    private static void OnReceived(DataResponse<NetConfigData> response)
    {
        if (HasTimedOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos1");
            return;
        }
        Loom.RunAsync(() =>
        {
            var urls = Decrypt(response.data?.records);
            Loom.QueueOnMainThread(() =>
            {
                if (urls is null) OnFailed("The addresses can't be decrypted");
                else OnDecrypted(response.data!, urls);
            });
        });
    }

    private static void OnDecrypted(NetConfigData data, List<(string Tag, string Url)> urls)
    {
        foreach (var (tag, url) in urls) Business.SetBussinessUrl(tag, url);
        Business.RequestUrlState = RequestState.RequestSuccess;
        if (Data.ShopData.GroupId != data.groupId) BQAnalyReport.PlayerTagChange();
        Data.ShopData.GroupId = data.groupId;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadSuccess);
    }

    private static void OnFailed(string error)
    {
        if (HasTimedOut)
        {
            ReportDataManager.RequestBusinessTimeOutReturn("pos2");
            return;
        }
        // In English: "The encrypted configuration couldn't be loaded"
        KeelLog.Log.Info("加密配置加载error = " + error);
        Business.RequestUrlState = RequestState.RequestFail;
        EventDispatcher.TriggerEvent(GlobalEvents.NetDataLoadFail);
    }

    /// <summary>Decrypts the list of configurations. Returns null if the list is missing or can't be decrypted.</summary>
    private static List<(string Tag, string Url)>? Decrypt(NetBusinessLevel[]? records)
    {
        try
        {
            var urls = records?.OfType<NetBusinessLevel>()
                .Select(static record => (Tag: DESEncrypt.DesDecryptECB(record.userLevel), Url: DESEncrypt.DesDecryptECB(record.initUrl)))
                .ToList();
            return urls?.TrueForAll(static segment => Uri.IsWellFormedUriString(segment.Url, UriKind.Absolute)) == true ? urls : null;
        }
        catch (FormatException) { return null; }
    }
}

using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

// The two questions. Workers write, read and cipher; everything else happens on the main thread.
public sealed partial class DataSyncManager
{
    private const int Good = 200, Unreadable = 1, LongestAnswer = 30;
    private const string Synced = "同步数据", Uploaded = "上传数据";

    /// <summary>Goes up with each choice, and with each player. What was asked before has nothing more to say.</summary>
    private int choices;
    private int waiting;

    /// <summary>Whether an answer is still to come.</summary>
    public bool HasPendingRequests => waiting > 0;

    private static string secretKey => DESEncrypt.serverKey;

    public static SyncData GetLocalSyncData()
    {
        var record = new SyncData();
        record.InitByLocal();
        return record;
    }

    /// <summary>Tells how far the player is. While another record waits to be offered, nothing is sent and nobody is called.</summary>
    /// <param name="resultCallback">Gets the record that is ahead, if there is one, whether the player's saves began on this
    /// computer, and whether another one had to go for it.</param>
    public void DoSyncData(Action<SyncData?, bool, bool> resultCallback, Action<int, string> errorCallback)
    {
        if (HasPendingChoice) return;
        var (record, asked) = (GetLocalSyncData(), choices);
        AppFacade.Instance.GetTransferManager.CheckUpload();
        Send<SyncResponse>(SavePaths.Sync, Synced, record, "normal_sync", (answer, error) =>
        {
            if (answer is not { code: Good })
            {
                KeelLog.Log.Info($"{Tag}{Synced}失败 {answer?.code ?? Unreadable} {answer?.message ?? error}");
                ReportDataManager.SyncDataError(answer?.message ?? error);
                errorCallback(answer?.code ?? Unreadable, answer?.message ?? error);
                return;
            }
            var wanted = Wanted(answer, asked);
            LastSyncData = record;
            if (answer.web_data is null && asked == choices) Hear(record);
            Data.ShopData.MergePurchases(answer.purchases ?? []);
            resultCallback(wanted, answer.is_first_fb_bind > 0, answer.is_fb_bind_full > 0);
            if (answer.is_fb_bind_full > 0) TellOfFull();
        });
    }

    /// <summary>What the player keeps takes the place of what the service has.</summary>
    /// <param name="useCloud">Whether the player has chosen what another computer had.</param>
    public void UploadLocal(bool useCloud, Action<bool, string> resultCallback)
    {
        (CacheWebData, putOff) = (null, null);
        choices++;
        var record = GetLocalSyncData();
        Send<UploadResponse>(SavePaths.Replace, Uploaded, record, useCloud ? "use_cloud" : "use_local", (answer, error) =>
        {
            var good = answer is { code: Good };
            if (good)
            {
                LastSyncData = record;
                Hear(record);
                Data.ShopData.MergePurchases(answer!.purchases ?? []);
                Data.PlayerData.IsUserSyncDataDone = true;
            }
            else ReportDataManager.UpdateDataError(answer?.message ?? error);
            KeelLog.Log.Info($"{Tag}{Uploaded}数据{(good ? "成功" : "失败")} {answer?.message ?? error}");
            resultCallback(good, answer?.message ?? error);
            // The player chooses anew.
            if (answer is { code: SavePaths.Conflict }) SyncInGame(nameof(SavePaths.Conflict));
        });
    }

    /// <summary>
    /// What the player has to be asked about. That isn't a record of which they know: what is here is told once more. Nor is one that a fresh
    /// game has only waited for.
    /// </summary>
    private SyncData? Wanted(SyncResponse answer, int asked)
    {
        if (answer.web_data is not { } online || asked != choices) return null;
        (online.Purchases, online.MustChoose) = (answer.purchases ?? [], answer.must_choose > 0);
        if (!IsNews(online)) UploadLocal(false, static (_, _) => { });
        else if (HasNoProgress) Accept(online);
        else return online;
        return null;
    }

    private void TellOfFull()
    {
        if (SyncFbFullTipShown || DialogController.instance is not { } dialogs) return;
        dialogs.ShowDialog(DialogType.SyncFbFullTipDialog, DialogShow.OVER_CURRENT);
        SyncFbFullTipShown = true;
    }

    /// <param name="what">What the log calls it.</param>
    /// <param name="answered">Gets no answer, but a reason, where none comes that can be read.</param>
    private void Send<T>(string path, string what, SyncData record, string action, Action<T?, string> answered) where T : class
    {
        waiting++;
        Loom.RunAsync(() => Ask<T>(path, what, record, action, (answer, error) =>
        {
            waiting--;
            answered(answer, error);
        }));
    }

    private static void Ask<T>(string path, string what, SyncData record, string action, Action<T?, string> answered) where T : class
    {
        var (text, purchases) = (JsonConvert.SerializeObject(record), JsonConvert.SerializeObject(record.Purchases));
        if (KeelLog.Log.LogEnable()) KeelLog.Log.Info($"{Tag}{what} {Masked(text)}");
        var message = DESEncrypt.DesEncrypt(secretKey, text);
        Loom.QueueOnMainThread(() =>
        {
            if (message is null)
            {
                KeelLog.Log.Info($"{Tag}{what} 加密失败");
                answered(null, "There is no key");
                return;
            }
            BQAnalyReport.DataSyncRecord(record, action);
            AppFacade.Instance.GetDownloadManager?.PostForm(Const.GetCloudUrl(path), [
                ("msg", message), ("platform", "android"), (SavePaths.Purchases, Data.ShopData.HasOnlyCounts ? "" : purchases),
            ], (reply, _) =>
            {
                Loom.RunAsync(() => Read(reply, what, answered));
                if (action != "normal_sync") CommandBinder.DispatchBinding(GameEvent.ReqestGift);
            }, error => answered(null, error), LongestAnswer, shows: true);
        });
    }

    /// <summary>An answer is taken whole or not at all.</summary>
    private static void Read<T>(string reply, string what, Action<T?, string> answered) where T : class
    {
        var (answer, error) = (default(T), "");
        try
        {
            // A page or a server that answers whatever is asked is no fault of the game's.
            if (!DESEncrypt.IsEncrypted(reply)) throw new InvalidDataException("It isn't ciphered");
            var text = DESEncrypt.DesDecrypt(secretKey, reply);
            if (KeelLog.Log.LogEnable()) KeelLog.Log.Info($"{Tag}{what}结果 {Masked(text)}");
            answer = JsonConvert.DeserializeObject<T>(text);
            if (answer is SyncResponse { web_data.IsValid: false }) throw new InvalidDataException("Nobody can be there");
        }
        catch (Exception fault) when (fault is JsonException or FormatException or InvalidDataException or OverflowException)
        {
            (answer, error) = (null, fault.Message);
            KeelLog.Log.Info($"{Tag}{what}结果解析异常 {error}");
        }
        Loom.QueueOnMainThread(() => answered(answer, error));
    }

    private static string Masked(string json) => PersonalData.MaskForLog(JObject.Parse(json)).ToString(Formatting.None);
}

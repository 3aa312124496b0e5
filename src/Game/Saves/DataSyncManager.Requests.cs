using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

// Sends saved games to the service and receives those from other computers. JSON and encryption are handled on worker threads.
public sealed partial class DataSyncManager
{
    private const int StatusOk = 200;

    /// <summary>The error code for a missing or invalid response.</summary>
    private const int NoResponseCode = 1;

    private const int RequestTimeoutSeconds = 30;

    // The names of the requests in the log: "synchronise data" and "upload data".
    private const string SyncLogName = "同步数据", UploadLogName = "上传数据";

    /// <summary>How telemetry names an ordinary synchronisation.</summary>
    private const string SyncAction = "normal_sync";

    /// <summary>
    /// Increases when the player signs in or chooses between two saves. A response is outdated if this number has changed since the request was sent.
    /// </summary>
    private int choiceNumber;

    private int pendingRequests;

    public bool HasPendingRequests => pendingRequests > 0;

    private static string CipherKey => DESEncrypt.serverKey;

    public static SyncData GetLocalSyncData()
    {
        var save = new SyncData();
        save.FillFromGame();
        return save;
    }

    /// <summary>
    /// Sends this computer's saved game to the service. While the player still has to choose between two saves, this does nothing and calls no
    /// callback.
    /// </summary>
    /// <param name="onSuccess">
    /// The first argument is a save from another computer that the player can choose, or null. The second is whether this is the first computer that has
    /// sent a save. The third is whether another computer was signed out for this one.
    /// </param>
    public void DoSyncData(Action<SyncData?, bool, bool> onSuccess, Action<int, string> onError)
    {
        if (HasPendingChoice) return;
        var save = GetLocalSyncData();
        var choiceAtRequest = choiceNumber;
        AppFacade.Instance.GetTransferManager.CheckUpload();
        Send<SyncResponse>(SavePaths.Sync, SyncLogName, save, SyncAction, (response, error) =>
        {
            if (response is not { code: StatusOk })
            {
                var code = response?.code ?? NoResponseCode;
                var message = response?.message ?? error;
                // In English: "… has failed"
                KeelLog.Log.Info($"{LogPrefix}{SyncLogName}失败 {code} {message}");
                ReportDataManager.SyncDataError(message);
                onError(code, message);
                return;
            }
            var offered = GetSaveToOffer(response, choiceAtRequest);
            LastSyncData = save;
            if (response.web_data is null && choiceAtRequest == choiceNumber) UpdateLastSeenProgress(save);
            Data.ShopData.MergePurchases(response.purchases ?? []);
            var isOverLimit = response.is_fb_bind_full > 0;
            onSuccess(offered, response.is_first_fb_bind > 0, isOverLimit);
            if (isOverLimit) ShowLimitDialog();
        });
    }

    /// <summary>Replaces the save on the service with the one on this computer. Called after the player has chosen between two saves.</summary>
    /// <param name="useCloud">Whether the player has chosen the save from another computer. Only used for telemetry.</param>
    public void UploadLocal(bool useCloud, Action<bool, string> onCompleted)
    {
        CacheWebData = null;
        postponedAt = null;
        choiceNumber++;
        var save = GetLocalSyncData();
        Send<UploadResponse>(SavePaths.Replace, UploadLogName, save, useCloud ? "use_cloud" : "use_local", (response, error) =>
        {
            var isSuccess = response is { code: StatusOk };
            var message = response?.message ?? error;
            if (isSuccess)
            {
                LastSyncData = save;
                UpdateLastSeenProgress(save);
                Data.ShopData.MergePurchases(response!.purchases ?? []);
                Data.PlayerData.IsUserSyncDataDone = true;
            }
            else ReportDataManager.UpdateDataError(message);
            // In English: "… has succeeded", or "has failed"
            KeelLog.Log.Info($"{LogPrefix}{UploadLogName}数据{(isSuccess ? "成功" : "失败")} {message}");
            onCompleted(isSuccess, message);
            // The player has made new progress on another computer. Synchronise again, so that they can choose again.
            if (response is { code: SavePaths.Conflict }) StartSync(nameof(SavePaths.Conflict));
        });
    }

    /// <summary>
    /// Returns the save from another computer if the player has to choose; otherwise null. If the player has already seen the progress of that save,
    /// this computer's save is uploaded instead. If there is no progress on this computer, the other save is used without asking.
    /// </summary>
    private SyncData? GetSaveToOffer(SyncResponse response, int choiceAtRequest)
    {
        if (response.web_data is not { } online || choiceAtRequest != choiceNumber) return null;
        online.Purchases = response.purchases ?? [];
        online.MustChoose = response.must_choose > 0;
        if (!IsWorthOffering(online))
        {
            UploadLocal(useCloud: false, static (_, _) => { });
            return null;
        }
        if (HasNoProgress)
        {
            Accept(online);
            return null;
        }
        return online;
    }

    /// <summary>Informs the player that another computer was signed out, because there were too many. The message is only shown once.</summary>
    private void ShowLimitDialog()
    {
        if (SyncFbFullTipShown || DialogController.Instance is not { } dialogs) return;
        dialogs.ShowDialog(DialogType.SyncFbFullTipDialog, DialogShow.OVER_CURRENT);
        SyncFbFullTipShown = true;
    }

    /// <param name="action">The reason for the request. Only used for telemetry.</param>
    /// <param name="onCompleted">Called with the response, or with null and an error message.</param>
    private void Send<T>(string path, string logName, SyncData save, string action, Action<T?, string> onCompleted) where T : class
    {
        pendingRequests++;
        Loom.RunAsync(() => EncryptAndSend<T>(path, logName, save, action, (response, error) =>
        {
            pendingRequests--;
            onCompleted(response, error);
        }));
    }

    private static void EncryptAndSend<T>(string path, string logName, SyncData save, string action, Action<T?, string> onCompleted) where T : class
    {
        var json = JsonConvert.SerializeObject(save);
        var purchases = JsonConvert.SerializeObject(save.Purchases);
        if (KeelLog.Log.LogEnable()) KeelLog.Log.Info($"{LogPrefix}{logName} {MaskForLog(json)}");
        var message = DESEncrypt.DesEncrypt(CipherKey, json);
        Loom.QueueOnMainThread(() =>
        {
            if (message is null)
            {
                // In English: "… couldn't be encrypted"
                KeelLog.Log.Info($"{LogPrefix}{logName} 加密失败");
                onCompleted(null, "There is no key");
                return;
            }
            BQAnalyReport.DataSyncRecord(save, action);
            AppFacade.Instance.GetDownloadManager?.PostForm(Const.GetCloudUrl(path), [
                ("msg", message), ("platform", "android"), (SavePaths.Purchases, Data.ShopData.HasOnlyCounts ? "" : purchases),
            ], (encrypted, _) =>
            {
                Loom.RunAsync(() => ReadResponse(encrypted, logName, onCompleted));
                if (action != SyncAction) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
            }, error => onCompleted(null, error), RequestTimeoutSeconds, isAuthenticated: true);
        });
    }

    /// <summary>Decrypts and parses a response. If any part of the response is invalid, it is ignored completely.</summary>
    private static void ReadResponse<T>(string encrypted, string logName, Action<T?, string> onCompleted) where T : class
    {
        T? response = null;
        var errorMessage = "";
        try
        {
            // The response may not come from the service. A public network, for example, can respond with its login page.
            if (!DESEncrypt.IsEncrypted(encrypted)) throw new InvalidDataException("The response isn't encrypted");
            var json = DESEncrypt.DesDecrypt(CipherKey, encrypted);
            if (KeelLog.Log.LogEnable()) KeelLog.Log.Info($"{LogPrefix}{logName}结果 {MaskForLog(json)}");
            response = JsonConvert.DeserializeObject<T>(json);
            if (response is SyncResponse { web_data.IsValid: false }) throw new InvalidDataException("The save has values that no game can reach");
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidDataException or OverflowException)
        {
            response = null;
            errorMessage = error.Message;
            // In English: "The result of … can't be parsed"
            KeelLog.Log.Info($"{LogPrefix}{logName}结果解析异常 {errorMessage}");
        }
        Loom.QueueOnMainThread(() => onCompleted(response, errorMessage));
    }

    private static string MaskForLog(string json) => PersonalData.MaskForLog(JObject.Parse(json)).ToString(Formatting.None);
}

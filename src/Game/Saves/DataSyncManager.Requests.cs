using Quillet.Service;

namespace Quillet.Game;

// Sends saved games to the service and handles those from other computers.
public sealed partial class DataSyncManager
{
    /// <summary>How telemetry names an ordinary synchronisation.</summary>
    internal const string SyncAction = "normal_sync";

    /// <summary>The error code for a missing or invalid response.</summary>
    private const int NoResponseCode = 1;

    // The names of the requests in the log: "synchronise data" and "upload data".
    private const string SyncLogName = "同步数据", UploadLogName = "上传数据";

    private readonly SaveClient client = new();

    /// <summary>
    /// Increases when the player signs in or chooses between two saves. A response is outdated if this number has changed since the request was sent.
    /// </summary>
    private int choiceNumber;

    public bool HasPendingRequests => client.HasPendingRequests;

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
    /// Called when the service has responded. It has stored this save only if <see cref="SyncResult.OfferedSave"/> is null and
    /// <see cref="HasPendingRequests"/> is false. Otherwise the player has to choose first, or a second request is still uploading the save and can fail.
    /// </param>
    public void DoSyncData(Action<SyncResult> onSuccess, Action<int, string> onError)
    {
        if (HasPendingChoice) return;
        var save = GetLocalSyncData();
        var choiceAtRequest = choiceNumber;
        AppFacade.Instance.GetTransferManager.CheckUpload();
        client.Send<SyncResponse>(SavePaths.Sync, SyncLogName, save, SyncAction, (response, error) =>
        {
            if (response is { code: DataResponse.StatusOk }) OnSynced(response);
            else OnFailed(response?.code ?? NoResponseCode, response?.message ?? error);
        });

        void OnSynced(SyncResponse response)
        {
            var isOutdated = choiceAtRequest != choiceNumber;
            var onlineSave = isOutdated ? null : GetOnlineSave(response);
            var mustAskPlayer = onlineSave is not null && !TryChooseWithoutAsking(onlineSave);
            LastSyncData = save;
            if (response.web_data is null && !isOutdated) UpdateLastSeenProgress(save);
            Data.ShopData.MergePurchases(response.purchases ?? []);
            var result = new SyncResult(
                OfferedSave: mustAskPlayer ? onlineSave : null,
                IsFirstComputer: response.is_first_fb_bind > 0,
                IsOverLimit: response.is_fb_bind_full > 0);
            onSuccess(result);
            if (result.IsOverLimit) ShowLimitDialog();
        }

        void OnFailed(int code, string message)
        {
            // In English: "… has failed"
            KeelLog.Log.Info($"{LogPrefix}{SyncLogName}失败 {code} {message}");
            ReportDataManager.SyncDataError(message);
            onError(code, message);
        }
    }

    /// <summary>Replaces the save on the service with the one on this computer. Called after the player has chosen between two saves.</summary>
    /// <param name="useCloud">Whether the player has chosen the save from another computer. Only used for telemetry.</param>
    /// <param name="onCompleted">Called when the request has ended, successfully or not.</param>
    public void UploadLocal(bool useCloud, Action? onCompleted = null)
    {
        CacheWebData = null;
        postponedAt = null;
        choiceNumber++;
        var save = GetLocalSyncData();
        client.Send<UploadResponse>(SavePaths.Replace, UploadLogName, save, useCloud ? "use_cloud" : "use_local", (response, error) =>
        {
            var isSuccess = response is { code: DataResponse.StatusOk };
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
            onCompleted?.Invoke();
            // The player has made new progress on another computer. Synchronise again, so that they can choose again.
            if (response is { code: SavePaths.Conflict }) StartSync(nameof(SavePaths.Conflict));
        });
    }

    /// <summary>Returns the save from another computer that the service has sent; null if the response contains none.</summary>
    private static SyncData? GetOnlineSave(SyncResponse response)
    {
        if (response.web_data is not { } online) return null;
        online.Purchases = response.purchases ?? [];
        online.MustChoose = response.must_choose > 0;
        return online;
    }

    /// <summary>
    /// Chooses between this computer's save and the one from another computer, if the player doesn't have to decide. If the player has already seen the
    /// progress of the other save, this computer's save is uploaded. If there is no progress on this computer, the other save is used.
    /// </summary>
    private bool TryChooseWithoutAsking(SyncData online)
    {
        if (!IsWorthOffering(online))
        {
            UploadLocal(useCloud: false);
            return true;
        }
        if (HasNoProgress)
        {
            Accept(online);
            return true;
        }
        return false;
    }

    /// <summary>Informs the player that another computer was signed out, because there were too many. The message is only shown once.</summary>
    private void ShowLimitDialog()
    {
        if (SyncFbFullTipShown || DialogController.Instance is not { } dialogs) return;
        dialogs.ShowDialog(DialogType.SyncFbFullTipDialog, DialogShow.OVER_CURRENT);
        SyncFbFullTipShown = true;
    }
}

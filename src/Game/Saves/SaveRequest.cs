using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Sends a saved game to the service and reads the response. The methods stand in the order in which they run. JSON and encryption are handled on worker
/// threads, everything else on the main thread.
/// </summary>
/// <param name="logName">The name of the request in the log.</param>
/// <param name="action">The reason for the request. Only used for telemetry.</param>
/// <param name="onCompleted">Called with the response, or with null and an error message.</param>
internal sealed class SaveRequest<T>(string path, string logName, SyncData save, string action, Action<T?, string> onCompleted) where T : class
{
    private const int TimeoutSeconds = 30;

    private static string CipherKey => DESEncrypt.serverKey;

    public void Send() => Loom.RunAsync(Encrypt);

    private void Encrypt()
    {
        var json = JsonConvert.SerializeObject(save);
        var purchases = JsonConvert.SerializeObject(save.Purchases);
        LogJson(logName, json);
        var message = DESEncrypt.DesEncrypt(CipherKey, json);
        Loom.QueueOnMainThread(() => SendEncrypted(message, purchases));
    }

    /// <param name="message">The encrypted save; null if there is no key.</param>
    private void SendEncrypted(string? message, string purchases)
    {
        if (message is null)
        {
            // In English: "… couldn't be encrypted"
            KeelLog.Log.Info($"{DataSyncManager.LogPrefix}{logName} 加密失败");
            onCompleted(null, "There is no key");
            return;
        }
        BQAnalyReport.DataSyncRecord(save, action);
        (string, string)[] form =
            [("msg", message), ("platform", "android"), (SavePaths.Purchases, Data.ShopData.HasOnlyCounts ? "" : purchases)];
        AppFacade.Instance.GetDownloadManager?.PostForm(Const.GetCloudUrl(path), form,
            (encrypted, _) => OnResponse(encrypted), error => onCompleted(null, error), TimeoutSeconds, isAuthenticated: true);
    }

    private void OnResponse(string encrypted)
    {
        Loom.RunAsync(() => Decrypt(encrypted));
        if (action != DataSyncManager.SyncAction) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
    }

    /// <summary>Decrypts and parses the response. If any part of it is invalid, the whole response is ignored.</summary>
    private void Decrypt(string encrypted)
    {
        T? response = null;
        var errorMessage = "";
        try
        {
            // The response may not come from the service. A public network, for example, can respond with its login page.
            if (!DESEncrypt.IsEncrypted(encrypted)) throw new InvalidDataException("The response isn't encrypted");
            var json = DESEncrypt.DesDecrypt(CipherKey, encrypted);
            // In English: "The result of …"
            LogJson($"{logName}结果", json);
            response = JsonConvert.DeserializeObject<T>(json);
            if (response is SyncResponse { web_data.IsValid: false }) throw new InvalidDataException("The save has values that no game can reach");
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidDataException or OverflowException)
        {
            response = null;
            errorMessage = error.Message;
            // In English: "The result of … can't be parsed"
            KeelLog.Log.Info($"{DataSyncManager.LogPrefix}{logName}结果解析异常 {errorMessage}");
        }
        Loom.QueueOnMainThread(() => onCompleted(response, errorMessage));
    }

    private static void LogJson(string name, string json)
    {
        if (!KeelLog.Log.LogEnable()) return;
        var masked = PersonalData.MaskForLog(JObject.Parse(json)).ToString(Formatting.None);
        KeelLog.Log.Info($"{DataSyncManager.LogPrefix}{name} {masked}");
    }
}

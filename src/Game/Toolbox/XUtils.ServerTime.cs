using Quillet.Service;

namespace Quillet.Game;

// Requests the current time from the server.
public static partial class XUtils
{
    /// <summary>
    /// Requests the current time from the server, and converts it to local time. Calls one of the callbacks when the server has answered or the
    /// request has failed.
    /// </summary>
    public static void GetWebDateTime(Action<DateTime>? onSuccess, Action<string>? onError) =>
        RequestServerTime(time => onSuccess?.Invoke(ToLocalDateTime(time)), onError);

    /// <summary>
    /// Requests the current time from the server, and stores it in the clock's <c>ServerNow</c>. Always calls one of the callbacks, but only after
    /// this method has returned.
    /// </summary>
    public static void RequestServerTime(Action<DateTimeOffset> onSuccess, Action<string>? onError, float timeout = 3)
    {
        var request = new Request(Const.ServerTimeURL) { TimeoutSeconds = (int)timeout };
        ServiceClient.Send<DataResponse<ServerTime>>(request, response => OnServerTimeResponse(response, onSuccess, onError), OnRequestFailed);

        void OnRequestFailed(string error)
        {
            // Don't log this for a service in the same process. There, the request only fails while a missing connection is simulated.
            if (!ServiceConnection.IsLocalAddress(Const.ServerTimeURL)) KeelLog.Log.Warning("request web time error: " + error);
            onError?.Invoke(error);
        }
    }

    private static void OnServerTimeResponse(DataResponse<ServerTime> response, Action<DateTimeOffset> onSuccess, Action<string>? onError)
    {
        if (response.code != DataResponse.StatusOk)
        {
            onError?.Invoke($"respone code {response.code}");
            return;
        }
        var text = response.data?.time ?? "";
        // Reject time stamps that are too large or too small for a date.
        if (!long.TryParse(text, out var timeStamp) || timeStamp is < 0 or > MaxSeconds * 1000)
        {
            onError?.Invoke("respone time not number - " + text);
            return;
        }
        // Log text: "Time stamp"
        KeelLog.Log.Info("时间戳" + text);
        var time = FromTimeStamp(timeStamp);
        Stage.Clock.ServerNow = time;
        onSuccess(time);
    }
}

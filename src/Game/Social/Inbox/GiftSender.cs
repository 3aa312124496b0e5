using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Sends coins to friends.</summary>
internal static class GiftSender
{
    private const int TimeoutSeconds = 5;

    public static void Send(SendGiftRequest gift, Action<GiftStatus>? onCompleted)
    {
        var startTime = Stage.Clock.RealTime;
        PlayerSecret.SendAuthenticated(CreateRequest, response =>
        {
            var status = GetStatus(response, Stage.Clock.RealTime - startTime);
            // In English: "Sending succeeded" or "Sending failed"
            KeelLog.Log.Info(status == GiftStatus.Good ? "发送成功 gift" : $"发送失败 gift: {status}");
            onCompleted?.Invoke(status);
        });

        Request CreateRequest(IReadOnlyList<(string, string)> headers) => new(FireBaseConfig.GiftURL)
        {
            Body = JsonConvert.SerializeObject(gift), Headers = headers, TimeoutSeconds = TimeoutSeconds,
        };
    }

    /// <param name="duration">The seconds between the request and the response. They show whether the service was too slow.</param>
    private static GiftStatus GetStatus(Request response, double duration)
    {
        if (response.Succeeded) return GiftStatus.Good;
        if (response.Status > 0 && Enum.TryParse<GiftStatus>(response.Text, out var status)) return status;
        return duration < TimeoutSeconds ? GiftStatus.Missing : GiftStatus.Late;
    }
}

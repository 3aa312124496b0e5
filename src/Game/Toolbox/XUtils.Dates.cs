using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Helper methods for dates. A time stamp is Unix time in seconds, unless stated otherwise. Local time is the time in the player's time zone.
/// </summary>
public static partial class XUtils
{
    /// <summary>The largest time stamp that is read as seconds. Larger numbers are read as milliseconds.</summary>
    private const long MaxSeconds = 9_999_999_999;

    public static long GetTimeStamp() => ToTimeStamp(Stage.Clock.UtcNow);

    /// <param name="dateTime">A local time, unless its kind is UTC.</param>
    public static long DateTimeToTimeStamp(DateTime dateTime) => ToTimeStamp(ToDateTimeOffset(dateTime));

    /// <summary>Converts a time stamp to local time. Numbers with more than ten digits are milliseconds, others are seconds.</summary>
    public static DateTime TimeStampToDateTime(long timeStamp) => ToLocalDateTime(FromTimeStamp(timeStamp));

    /// <summary>Converts a time stamp in seconds or milliseconds to local time. If the text isn't a number, it counts as 0.</summary>
    public static DateTime TimeStampToDateTime(string text)
    {
        // The first ten digits are the seconds. If there are more digits, they are milliseconds.
        var secondsText = text.Length > 10 ? text[..10] : text;
        return GetDateTime(long.TryParse(secondsText, out var seconds) ? seconds : 0);
    }

    public static DateTime GetDateTime(long timeStamp) => ToLocalDateTime(DateTimeOffset.UnixEpoch.AddSeconds(timeStamp));

    /// <summary>Converts a time stamp to local time. The number is in seconds, or in milliseconds if it is too large for seconds.</summary>
    public static DateTime ParseTimeStamp(string text)
    {
        // Seven more digits turn seconds into ticks. If the number then gets too large, it was in milliseconds.
        if (!long.TryParse(text + "0000000", out var ticks)) ticks = long.Parse(text) * TimeSpan.TicksPerMillisecond;
        return ToLocalDateTime(DateTimeOffset.UnixEpoch.AddTicks(ticks));
    }

    /// <summary>Returns how much time has passed since a local time. Takes changes to and from daylight saving time into account.</summary>
    public static TimeSpan GetTimeSince(DateTime localTime)
    {
        var elapsed = Stage.Clock.UtcNow - ToDateTimeOffset(localTime);
        // When daylight saving time ends, one hour occurs twice. If the time seems to be in the future, it belongs to the first occurrence.
        var isFirstOccurrence = elapsed < TimeSpan.Zero && Stage.Clock.TimeZone.IsAmbiguousTime(localTime);
        return isFirstOccurrence ? elapsed + TimeSpan.FromHours(1) : elapsed;
    }

    /// <summary>Returns the local time that was the given duration ago. The inverse of <see cref="GetTimeSince"/>.</summary>
    public static DateTime GetTimeAgo(TimeSpan elapsed) => ToLocalDateTime(Stage.Clock.UtcNow - elapsed);

    public static string FormatTimeStamp(DateTime time) => ToDateTimeOffset(time).ToUnixTimeSeconds().ToString();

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
    public static void RequestServerTime(Action<DateTimeOffset> onSuccess, Action<string>? onError, float timeout = 3) =>
        ServiceClient.Send<DataResponse<ServerTime>>(new Request(Const.ServerTimeURL) { TimeoutSeconds = (int)timeout },
            response => OnServerTimeResponse(response, onSuccess, onError),
            error =>
            {
                // Don't log this for a service in the same process. There, the request only fails while a missing connection is simulated.
                if (!ServiceConnection.IsLocalAddress(Const.ServerTimeURL)) KeelLog.Log.Warning("request web time error: " + error);
                onError?.Invoke(error);
            });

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

    private static DateTimeOffset FromTimeStamp(long timeStamp)
    {
        var seconds = timeStamp > MaxSeconds ? timeStamp / 1000 : timeStamp;
        return DateTimeOffset.UnixEpoch.AddSeconds(Math.Clamp(seconds, DateTimeOffset.MinValue.ToUnixTimeSeconds(), MaxSeconds));
    }

    private static long ToTimeStamp(DateTimeOffset time) => (long)Math.Round((time - DateTimeOffset.UnixEpoch).TotalSeconds);

    internal static DateTime ToLocalDateTime(DateTimeOffset time) => TimeZoneInfo.ConvertTime(time, Stage.Clock.TimeZone).DateTime;

    /// <summary>Reads a date. If it contains no offset from UTC, it is a local time. Returns null if the text isn't a date.</summary>
    public static DateTimeOffset? ParseDateTimeOffset(string text)
    {
        if (!DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var time)) return null;
        return ToDateTimeOffset(time);
    }

    /// <summary>
    /// Converts a local time to a time with an offset from UTC. The smallest and the largest date mean "no date". They get no offset, because the
    /// result would be outside the range of dates.
    /// </summary>
    internal static DateTimeOffset ToDateTimeOffset(DateTime time)
    {
        if (time.Kind == DateTimeKind.Utc) return time;
        var localTime = DateTime.SpecifyKind(time, DateTimeKind.Unspecified);
        var offset = Stage.Clock.TimeZone.GetUtcOffset(localTime);
        var isNone = localTime < DateTime.MinValue + TimeSpan.FromDays(1) || localTime > DateTime.MaxValue - TimeSpan.FromDays(1);
        return new(localTime, isNone ? TimeSpan.Zero : offset);
    }
}

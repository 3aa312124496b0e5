using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Various helpers. This part converts dates and time stamps and requests the server's time. A time stamp is Unix time in seconds unless stated
/// otherwise. Local time is that of the player's time zone.
/// </summary>
public static partial class XUtils
{
    /// <summary>The largest time stamp in seconds. Larger numbers are in milliseconds.</summary>
    private const long MaxSeconds = 9_999_999_999;

    public static long GetTimeStamp() => ToTimeStamp(Stage.Clock.UtcNow);

    /// <param name="dateTime">Local time unless its kind is UTC.</param>
    public static long DateTimeToTimeStamp(DateTime dateTime) => ToTimeStamp(ToDateTimeOffset(dateTime));

    /// <summary>Converts a time stamp in seconds, or in milliseconds if it has more than ten digits, to local time.</summary>
    public static DateTime TimeStampToDateTime(long timeStamp) => ToLocalDateTime(FromTimeStamp(timeStamp));

    /// <summary>Converts a time stamp in seconds or milliseconds to local time. A text that isn't a number counts as 0.</summary>
    public static DateTime TimeStampToDateTime(string text)
    {
        // The first ten digits are the seconds. Time stamps in milliseconds have three more.
        var secondsText = text.Length > 10 ? text[..10] : text;
        return GetDateTime(long.TryParse(secondsText, out var seconds) ? seconds : 0);
    }

    public static DateTime GetDateTime(long timeStamp) => ToLocalDateTime(DateTimeOffset.UnixEpoch.AddSeconds(timeStamp));

    /// <summary>Converts a time stamp in seconds, or in milliseconds if the number is too large for seconds, to local time.</summary>
    public static DateTime ParseTimeStamp(string text)
    {
        // A second has ten million ticks, so seven more digits turn seconds into ticks. A number of milliseconds gets too long to be read that way.
        if (!long.TryParse(text + "0000000", out var ticks)) ticks = long.Parse(text) * TimeSpan.TicksPerMillisecond;
        return ToLocalDateTime(DateTimeOffset.UnixEpoch.AddTicks(ticks));
    }

    /// <summary>Returns how much time has passed since a local time. A change to or from daylight saving time doesn't affect the result.</summary>
    public static TimeSpan GetTimeSince(DateTime localTime)
    {
        var elapsed = Stage.Clock.UtcNow - ToDateTimeOffset(localTime);
        // When daylight saving time ends, the clock shows one hour twice. A time that seems to be in the future belongs to the first of these two hours.
        var isFirstOccurrence = elapsed < TimeSpan.Zero && Stage.Clock.TimeZone.IsAmbiguousTime(localTime);
        return isFirstOccurrence ? elapsed + TimeSpan.FromHours(1) : elapsed;
    }

    /// <summary>Returns the local time from which <see cref="GetTimeSince"/> would return the same duration.</summary>
    public static DateTime GetTimeAgo(TimeSpan elapsed) => ToLocalDateTime(Stage.Clock.UtcNow - elapsed);

    public static string FormatTimeStamp(DateTime time) => ToDateTimeOffset(time).ToUnixTimeSeconds().ToString();

    /// <summary>Requests the server's time as local time. Always calls one of the callbacks, but only after this method has returned.</summary>
    public static void GetWebDateTime(Action<DateTime>? onSuccess, Action<string>? onError) =>
        RequestServerTime(time => onSuccess?.Invoke(ToLocalDateTime(time)), onError);

    /// <summary>
    /// Requests the server's time and stores it in the clock's <c>ServerNow</c>. Always calls one of the callbacks, but only after this method has returned.
    /// </summary>
    public static void RequestServerTime(Action<DateTimeOffset> onSuccess, Action<string>? onError, float timeout = 3) =>
        ServiceClient.Send<DataResponse<ServerTime>>(new Request(Const.ServerTimeURL) { TimeoutSeconds = (int)timeout },
            response => OnServerTimeResponse(response, onSuccess, onError),
            error =>
            {
                // If the service runs in this process, the request only fails while a missing connection is simulated.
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
        // Times outside this range would lead to dates that can't be represented.
        if (!long.TryParse(text, out var timeStamp) || timeStamp is < 0 or > MaxSeconds * 1000)
        {
            onError?.Invoke("respone time not number - " + text);
            return;
        }
        // "Time stamp"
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

    /// <summary>Reads a date with an offset from UTC, or one without as local time. Returns null if the text isn't a date.</summary>
    public static DateTimeOffset? ParseDateTimeOffset(string text)
    {
        if (!DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var time)) return null;
        return ToDateTimeOffset(time);
    }

    /// <summary>
    /// Adds the offset from UTC to a local time. The smallest and the largest date stand for "no date". They get no offset, since the result would be
    /// outside the range of dates.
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

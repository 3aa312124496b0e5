using System.Globalization;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>What every feature shares: time stamps and the server's time here, reading and counting in the other files.</summary>
public static partial class XUtils
{
    private const long LargestSeconds = 9_999_999_999;

    /// <summary>Seconds since 1970 in universal time.</summary>
    public static long GetTimeStamp() => ToStamp(Stage.Clock.UtcNow);

    /// <summary>A date that isn't marked as universal is one on the player's wall.</summary>
    public static long DateTimeToTimeStamp(DateTime dateTime) => ToStamp(ToDateTimeOffset(dateTime));

    /// <summary>From seconds, or from milliseconds when there are more than ten digits.</summary>
    public static DateTime TimeStampToDateTime(long timeStamp) => ToLocalDateTime(FromStamp(timeStamp));

    public static DateTime TimeStampToDateTime(string timeStampStr) =>
        GetDateTime(long.TryParse(timeStampStr.Length > 10 ? timeStampStr[..10] : timeStampStr, out var seconds) ? seconds : 0);

    public static DateTime GetDateTime(long timeStamp) => ToLocalDateTime(DateTimeOffset.UnixEpoch.AddSeconds(timeStamp));

    /// <summary>From seconds, or from milliseconds when the number is too large for seconds.</summary>
    public static DateTime ConvertTimeStampToTime(string timeStamp)
    {
        if (!long.TryParse(timeStamp + "0000000", out var ticks)) ticks = long.Parse(timeStamp) * TimeSpan.TicksPerMillisecond;
        return ToLocalDateTime(DateTimeOffset.UnixEpoch.AddTicks(ticks));
    }

    /// <summary>How long ago that was on the player's wall. An hour that summer time takes or gives doesn't count.</summary>
    public static TimeSpan GetTimeSince(DateTime wall)
    {
        var since = Stage.Clock.UtcNow - ToDateTimeOffset(wall);
        // In the night in which summer time ends there is one hour twice. What seems to lie ahead was in the first.
        return since < TimeSpan.Zero && Stage.Clock.Zone.IsAmbiguousTime(wall) ? since + TimeSpan.FromHours(1) : since;
    }

    /// <summary>What stood on the player's wall so long ago.</summary>
    public static DateTime GetTimeAgo(TimeSpan since) => ToLocalDateTime(Stage.Clock.UtcNow - since);

    public static string ConvertTimeToTimeStamp(DateTime datetime) => ToDateTimeOffset(datetime).ToUnixTimeSeconds().ToString();

    /// <summary>Asks the server for its time, as it is on the player's wall. One of the two is called, later.</summary>
    public static void GetWebDateTime(Action<DateTime>? OnOver, Action<string>? OnError) => RequestServerTime(time => OnOver?.Invoke(ToLocalDateTime(time)), OnError);

    /// <summary>The same, in universal time. From then on the stage's clock knows it.</summary>
    public static void RequestServerTime(Action<DateTimeOffset> OnOver, Action<string>? OnError, float timeout = 3) =>
        ServiceClient.Send<DataResponse<ServerTime>>(new Request(Const.ServerTimeURL) { TimeOut = (int)timeout }, reply =>
        {
            var time = reply.data?.time ?? "";
            if (reply.code != DataResponse.StatusOk) OnError?.Invoke($"respone code {reply.code}");
            // Whoever waits for it is told, and no clock goes to where it can't go on.
            else if (!long.TryParse(time, out var stamp) || stamp is < 0 or > LargestSeconds * 1000) OnError?.Invoke("respone time not number - " + time);
            else
            {
                KeelLog.Log.Info("时间戳" + time);
                OnOver(Stage.Clock.ServerNow = FromStamp(stamp));
            }
        }, error =>
        {
            // Where the game serves itself, to be offline is no fault.
            if (!ServiceConnection.IsLocalAddress(Const.ServerTimeURL)) KeelLog.Log.Warning("request web time error: " + error);
            OnError?.Invoke(error);
        });

    private static DateTimeOffset FromStamp(long timeStamp)
    {
        var seconds = timeStamp > LargestSeconds ? timeStamp / 1000 : timeStamp;
        return DateTimeOffset.UnixEpoch.AddSeconds(Math.Clamp(seconds, DateTimeOffset.MinValue.ToUnixTimeSeconds(), LargestSeconds));
    }

    private static long ToStamp(DateTimeOffset time) => (long)Math.Round((time - DateTimeOffset.UnixEpoch).TotalSeconds);

    /// <summary>What stands on the player's wall then.</summary>
    internal static DateTime ToLocalDateTime(DateTimeOffset time) => TimeZoneInfo.ConvertTime(time, Stage.Clock.Zone).DateTime;

    /// <summary>A moment that is written with its offset, or else as it is on the player's wall; none if it is neither.</summary>
    public static DateTimeOffset? ParseDateTimeOffset(string text)
    {
        if (!DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var time)) return null;
        return ToDateTimeOffset(time);
    }

    /// <summary>The first and the last date stand for none, and stay what they are.</summary>
    internal static DateTimeOffset ToDateTimeOffset(DateTime time)
    {
        if (time.Kind == DateTimeKind.Utc) return time;
        var wall = DateTime.SpecifyKind(time, DateTimeKind.Unspecified);
        var offset = Stage.Clock.Zone.GetUtcOffset(wall);
        return wall < DateTime.MinValue + TimeSpan.FromDays(1) || wall > DateTime.MaxValue - TimeSpan.FromDays(1)
            ? new(wall, TimeSpan.Zero)
            : new(wall, offset);
    }
}

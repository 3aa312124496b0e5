namespace Quillet.Game;

// Converts time stamps from and to other formats.
public static partial class XUtils
{
    /// <param name="dateTime">A local time, unless its kind is UTC.</param>
    public static long DateTimeToTimeStamp(DateTime dateTime) => ToTimeStamp(ToDateTimeOffset(dateTime));

    /// <summary>Converts a time stamp to local time. The number is in seconds, or in milliseconds if it is too large for seconds.</summary>
    public static DateTime ParseTimeStamp(string text)
    {
        // Seven more digits turn seconds into ticks. If the number then gets too large, it was in milliseconds.
        if (!long.TryParse(text + "0000000", out var ticks)) ticks = long.Parse(text) * TimeSpan.TicksPerMillisecond;
        return ToLocalDateTime(DateTimeOffset.UnixEpoch.AddTicks(ticks));
    }

    public static string FormatTimeStamp(DateTime time) => ToDateTimeOffset(time).ToUnixTimeSeconds().ToString();
}

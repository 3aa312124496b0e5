using System.Globalization;

namespace Quillet.Game;

/// <summary>
/// Helper methods for dates. The other parts of this class contain helpers for colours, curved paths, levels and the player's progress.
/// </summary>
public static partial class CUtils
{
    public const string DATETIME_FORMAT = "MM/dd/yyyy HH:mm:ss";

    /// <summary>
    /// Reads a date. Accepts the format that the game writes, and the one of the player's language, which older versions wrote. Returns the fallback
    /// if the text isn't a date.
    /// </summary>
    public static DateTime ConvertTime(string? text, DateTime fallback)
    {
        if (DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time)) return time;
        return DateTime.TryParse(text, Stage.PlayerCulture, out time) ? time : fallback;
    }

    /// <summary>Reads a date in exactly the given format. Returns the fallback if the text has another format.</summary>
    public static DateTime ConvertTimeNew(string? text, DateTime fallback, string format) =>
        DateTime.TryParseExact(text, format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : fallback;

    public static string DateTimeToString(DateTime time, string format) =>
        time.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>
    /// Converts Unix time in seconds to local time. If the text isn't a number, returns the current time, rounded up to a whole second.
    /// </summary>
    public static DateTime UnixToDateTime(string? text)
    {
        if (!long.TryParse(text, out var seconds)) seconds = (long)Math.Ceiling(Stage.Clock.UtcNow.ToUnixTimeMilliseconds() / 1000d);
        return XUtils.GetDateTime(seconds);
    }
}

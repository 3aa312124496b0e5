/*
 * Filters log lines by build before they reach the engine's log. Info, Warning and Error go
 * through Write, which asks LogEnable, while Exception asks it directly. Errors and exceptions
 * reach the subscribers of Faulted first, whatever LogEnable returns.
 */
namespace Quillet.Game.KeelLog;

/// <summary>The game's own log lines. A release build writes none of them.</summary>
public static class Log
{
    /// <summary>Every error and exception, also those whose line a release build drops.</summary>
    public static event Action<string, Exception?>? Faulted;

    public static void Info(object? message, Thing? context = null) => Write(LogLevel.Info, message, context);
    public static void Warning(object? message, Thing? context = null) => Write(LogLevel.Warning, message, context);

    public static void Error(object? message, Thing? context = null)
    {
        Faulted?.Invoke($"{message}", null);
        Write(LogLevel.Error, message, context);
    }

    public static void Exception(Exception exception, Thing? context = null)
    {
        Faulted?.Invoke(exception.Message, exception);
        // Bypasses Write, which has no parameter for the exception object, and so needs its own
        // check.
        if (LogEnable()) Engine.Log.Error(With(context, exception.Message), exception);
    }

    /// <summary>
    /// Formats before the release check, so a format that asks for a missing argument throws even
    /// in a release build.
    /// </summary>
    public static void InfoFormat(string format, params object?[] args) => Info(string.Format(null, format, args));
    public static void WarningFormat(string format, params object?[] args) => Warning(string.Format(null, format, args));
    public static void ErrorFormat(string format, params object?[] args) => Error(string.Format(null, format, args));

    /// <summary>
    /// Also true while there is no ConsoleManager instance, so early lines are written.
    /// </summary>
    public static bool LogEnable() => ConsoleManager._instacne is not { AppIsRelease: true };

    private static void Write(LogLevel level, object? message, Thing? context)
    {
        if (!LogEnable()) return;
        var text = With(context, message);
        if (level == LogLevel.Error) Engine.Log.Error(text);
        else if (level == LogLevel.Warning) Engine.Log.Warn(text);
        else Engine.Log.Info(text);
    }

    /// <summary>
    /// "Saved" with a context that prints as "Door" becomes "Saved (Door)".
    /// </summary>
    private static string With(Thing? context, object? message) => context is null ? $"{message}" : $"{message} ({context})";
}

namespace Quillet.Engine;

public enum LogLevel { Trace, Info, Warning, Error }

/// <summary>The one stream of log lines. Whoever wants to see, keep or count them listens to <see cref="Written"/>.</summary>
public static class Log
{
    /// <summary>Level, text and the trace of what failed, if anything did. May come from any thread.</summary>
    public static event Action<LogLevel, string, Exception?>? Written;

    public static void Trace(string text) => Write(LogLevel.Trace, text);
    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warn(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text, Exception? error = null) => Write(LogLevel.Error, text, error);

    private static void Write(LogLevel level, string text, Exception? error = null) => Written?.Invoke(level, text, error);
}

namespace Quillet.Engine;

public enum LogLevel { Trace, Info, Warning, Error }

/// <summary>Receives all log messages. Handlers of <see cref="Written"/> store or print them.</summary>
public static class Log
{
    /// <summary>Raised for each message, with the exception that caused it, if any. Handlers are called on the thread that writes the message.</summary>
    public static event Action<LogLevel, string, Exception?>? Written;

    public static void Trace(string text) => Write(LogLevel.Trace, text);
    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warn(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text, Exception? error = null) => Write(LogLevel.Error, text, error);

    private static void Write(LogLevel level, string text, Exception? error = null) => Written?.Invoke(level, text, error);
}

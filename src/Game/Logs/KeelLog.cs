using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Quillet.Game.KeelLog;

/// <summary>The game's own log lines. A release build writes faults only.</summary>
public static class Log
{
    public static void Info(object? message, EngineObject? context = null)
    {
        if (LogEnable()) Engine.Log.Info(With(context, message));
    }

    public static void Warning(object? message, EngineObject? context = null)
    {
        if (LogEnable()) Engine.Log.Warn(With(context, message));
    }

    public static void Error(object? message, EngineObject? context = null) => Engine.Log.Error(With(context, message));
    public static void Exception(Exception exception, EngineObject? context = null) => Engine.Log.Error(With(context, exception.Message), exception);

    public static void InfoFormat(string format, params object?[] args) => Info(Fill(format, args));
    public static void WarningFormat(string format, params object?[] args) => Warning(Fill(format, args));
    public static void ErrorFormat(string format, params object?[] args) => Error(Fill(format, args));

    public static void InfoFormat(EngineObject context, string format, params object?[] args) => Info(Fill(format, args), context);
    public static void WarningFormat(EngineObject context, string format, params object?[] args) => Warning(Fill(format, args), context);
    public static void ErrorFormat(EngineObject context, string format, params object?[] args) => Error(Fill(format, args), context);

    /// <summary>Who called the method that asks, to begin a line with.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetStackInfo()
    {
        var caller = new StackFrame(2).GetMethod();
        return $"{caller?.DeclaringType?.Name}.{caller?.Name}(): ";
    }

    /// <summary>The same and all who led there, a line for each.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetStacksInfo() => string.Concat(new StackTrace(2).GetFrames().Select(static frame => frame.ToString()));

    public static bool LogEnable() => ConsoleManager._instacne is not { AppIsRelease: true };

    /// <summary>A line that can't be filled in is written as it is.</summary>
    private static string Fill(string format, object?[] args)
    {
        try { return string.Format(null, format, args); }
        catch (Exception error) when (error is FormatException or ArgumentNullException) { return $"{format} ({string.Join(", ", args ?? [])})"; }
    }

    private static string With(EngineObject? context, object? message) => context is null ? $"{message}" : $"{message} ({context})";
}

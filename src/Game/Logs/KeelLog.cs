using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Quillet.Game.KeelLog;

/// <summary>The game's log. Release builds only log errors.</summary>
public static class Log
{
    public static void Info(object? message, EngineObject? context = null)
    {
        if (LogEnable()) Engine.Log.Info(AddContext(context, message));
    }

    public static void Warning(object? message, EngineObject? context = null)
    {
        if (LogEnable()) Engine.Log.Warn(AddContext(context, message));
    }

    public static void Error(object? message, EngineObject? context = null) => Engine.Log.Error(AddContext(context, message));
    public static void Exception(Exception exception, EngineObject? context = null) => Engine.Log.Error(AddContext(context, exception.Message), exception);

    public static void InfoFormat(string format, params object?[] args) => Info(Format(format, args));
    public static void WarningFormat(string format, params object?[] args) => Warning(Format(format, args));
    public static void ErrorFormat(string format, params object?[] args) => Error(Format(format, args));

    public static void InfoFormat(EngineObject context, string format, params object?[] args) => Info(Format(format, args), context);
    public static void WarningFormat(EngineObject context, string format, params object?[] args) => Warning(Format(format, args), context);
    public static void ErrorFormat(EngineObject context, string format, params object?[] args) => Error(Format(format, args), context);

    /// <summary>Returns a prefix for a line in the log. If method A calls method B, and B calls this method, the prefix is the name of A.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetCallerPrefix()
    {
        var caller = new StackFrame(2).GetMethod();
        return $"{caller?.DeclaringType?.Name}.{caller?.Name}(): ";
    }

    /// <summary>Returns the call stack as text, with one method per line. This method and its caller are left out.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetCallStack() => string.Concat(new StackTrace(2).GetFrames().Select(static frame => frame.ToString()));

    /// <summary>Whether everything is logged. Release builds only log errors.</summary>
    public static bool LogEnable() => ConsoleManager.Instance is not { AppIsRelease: true };

    /// <summary>Formats a text with arguments. If that fails, returns the unformatted text followed by the arguments.</summary>
    private static string Format(string format, object?[] args)
    {
        try { return string.Format(null, format, args); }
        catch (Exception error) when (error is FormatException or ArgumentNullException) { return $"{format} ({string.Join(", ", args ?? [])})"; }
    }

    private static string AddContext(EngineObject? context, object? message) => context is null ? $"{message}" : $"{message} ({context})";
}

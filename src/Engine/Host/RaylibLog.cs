using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>Writes Raylib's errors to the game's log and drops its other messages.</summary>
internal static unsafe class RaylibLog
{
    /// <summary>
    /// Parts of the messages that Raylib logs if it can't open a window: there is no screen, no OpenGL, only an older version of it, or no suitable
    /// pixel format.
    /// </summary>
    private static readonly string[] FatalErrors = ["Failed to initialize", "Error: 65542", "Error: 65543", "Error: 65545"];

    /// <summary>
    /// Must be true while the window is being opened. If that fails, Raylib logs a warning and then crashes, so the player is informed as soon as the
    /// warning is logged.
    /// </summary>
    public static bool IsWindowOpening { get; set; }

    /// <summary>Must be called before Raylib logs anything. Further calls have no effect.</summary>
    public static void Install() => Raylib.SetTraceLogCallback(&OnMessage);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnMessage(int level, sbyte* format, sbyte* arguments)
    {
        var minLevel = IsWindowOpening ? TraceLogLevel.Warning : TraceLogLevel.Error;
        if (level < (int)minLevel) return;
        var text = Logging.GetLogMessage((nint)format, (nint)arguments);
        if (IsWindowOpening && Array.Exists(FatalErrors, text.Contains))
        {
            StartupMessage.ShowError($"No window could be opened. The game needs a screen and a graphics driver with OpenGL 3.3. ({text})");
            Environment.Exit(1);
        }
        if (level >= (int)TraceLogLevel.Error) Log.Warn(text);
    }
}

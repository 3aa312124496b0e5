using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quillet.Engine;

/// <summary>What Raylib has to say: its errors go to the log, the rest is dropped.</summary>
internal static unsafe class RaylibLog
{
    /// <summary>No screen; then no OpenGL, too old a version, or none with the colours that are needed.</summary>
    private static readonly string[] Fatal = ["Failed to initialize", "Error: 65542", "Error: 65543", "Error: 65545"];

    /// <summary>Set while the window opens. Raylib goes on without one and crashes, so its warning is the last moment to tell the player.</summary>
    public static bool IsWindowOpening { get; set; }

    /// <summary>Called before whatever may make it speak; it does no harm to do so again.</summary>
    public static void Listen() => Raylib.SetTraceLogCallback(&Hear);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(int level, sbyte* format, sbyte* arguments)
    {
        if (level < (int)(IsWindowOpening ? TraceLogLevel.Warning : TraceLogLevel.Error)) return;
        var text = Logging.GetLogMessage((nint)format, (nint)arguments);
        if (IsWindowOpening && Array.Exists(Fatal, text.Contains))
        {
            StartupMessage.ShowError($"No window could be opened. The game needs a screen and a graphics driver with OpenGL 3.3. ({text})");
            Environment.Exit(1);
        }
        if (level >= (int)TraceLogLevel.Error) Log.Warn(text);
    }
}

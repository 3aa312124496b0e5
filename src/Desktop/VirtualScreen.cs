using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quillet.Desktop;

/// <summary>Starts a virtual screen (Xvfb) for the window on a Linux computer without a screen, such as a build server.</summary>
internal static partial class VirtualScreen
{
    /// <summary>In milliseconds.</summary>
    private const int ExitTimeout = 5000;

    private static Process? server;

    /// <summary>
    /// Starts a virtual screen unless there is a real one. Xvfb exits when the window closes, even if the game crashes, so each window
    /// needs a new one.
    /// </summary>
    public static void StartIfNeeded()
    {
        if (!OperatingSystem.IsLinux()) return;
        var isFirst = server is null;
        // At later calls, DISPLAY names the previous virtual screen, not a real one.
        var hasRealScreen = isFirst && (IsVariableSet("DISPLAY") || IsVariableSet("WAYLAND_DISPLAY"));
        if (hasRealScreen) return;
        // Keeps the library loaded. It leaks each time it is unloaded, and after two hundred windows no more would open.
        if (isFirst) NativeLibrary.TryLoad("libGL.so.1", out _);
        if (server?.WaitForExit(ExitTimeout) == false) return;
        var startInfo = new ProcessStartInfo("Xvfb", "-displayfd 1 -terminate -nolisten tcp -screen 0 2560x2560x24")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        try { server = Process.Start(startInfo)!; }
        catch (Win32Exception)
        {
            // Xvfb isn't installed. The window then reports that it needs a screen.
            return;
        }
        if (server.StandardOutput.ReadLine() is not { } display) return;
        if (isFirst) Console.Error.WriteLine("There is no screen here, so a virtual one is used.");
        Environment.SetEnvironmentVariable("DISPLAY", ":" + display);
        // The window library reads the environment of the process, which .NET doesn't change: it only sets its own copy.
        SetNativeVariable("DISPLAY", ":" + display, overwrite: 1);
    }

    private static bool IsVariableSet(string name) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name));

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetNativeVariable(string name, string value, int overwrite);
}

using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quillet.Desktop;

/// <summary>
/// Starts a virtual screen (Xvfb) on Linux computers without a screen, such as build servers, so that the game can open its window.
/// </summary>
internal static partial class VirtualScreen
{
    /// <summary>How long to wait for the previous virtual screen to end, in milliseconds.</summary>
    private const int ExitTimeout = 5000;

    private static Process? server;

    /// <summary>
    /// Starts a virtual screen unless there is a real one. Must be called before each window, because Xvfb exits when a window closes.
    /// </summary>
    public static void StartIfNeeded()
    {
        if (!OperatingSystem.IsLinux()) return;
        var isFirst = server is null;
        // Only the first call can trust DISPLAY. Later, the variable names the virtual screen that an earlier call has started.
        var hasRealScreen = isFirst && (IsVariableSet("DISPLAY") || IsVariableSet("WAYLAND_DISPLAY"));
        if (hasRealScreen) return;
        // Keeps the OpenGL library loaded. The library leaks memory each time it is unloaded, and after two hundred windows no more would open.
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
            // Xvfb isn't installed. Opening the window then fails with a message that a screen is needed.
            return;
        }
        if (server.StandardOutput.ReadLine() is not { } display) return;
        if (isFirst) Console.Error.WriteLine("There is no screen here, so a virtual one is used.");
        Environment.SetEnvironmentVariable("DISPLAY", ":" + display);
        // The window library reads the native environment variables. .NET only changes its own copy of them, so this calls the C library.
        SetNativeVariable("DISPLAY", ":" + display, overwrite: 1);
    }

    private static bool IsVariableSet(string name) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name));

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetNativeVariable(string name, string value, int overwrite);
}

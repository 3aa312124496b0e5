using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quillet.Desktop;

/// <summary>Gives the window somewhere to open on a Linux computer without a screen, such as a build server.</summary>
internal static partial class VirtualScreen
{
    private const int Patience = 5000;

    private static Process? server;

    /// <summary>It ends by itself when the window closes, however the game ends. The next window gets another one.</summary>
    public static void StartIfNeeded()
    {
        if (!OperatingSystem.IsLinux() || (server is null && (Has("DISPLAY") || Has("WAYLAND_DISPLAY")))) return;
        var first = server is null;
        // Held, since it leaves something behind each time it is unloaded, and after two hundred windows there would be no more.
        if (first) NativeLibrary.TryLoad("libGL.so.1", out _);
        if (server?.WaitForExit(Patience) == false) return;
        var start = new ProcessStartInfo("Xvfb", "-displayfd 1 -terminate -nolisten tcp -screen 0 2560x2560x24")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        try { server = Process.Start(start)!; }
        catch (Win32Exception)
        {
            // It isn't installed. The window will tell that it needs a screen.
            return;
        }
        if (server.StandardOutput.ReadLine() is not { } display) return;
        if (first) Console.Error.WriteLine("There is no screen here, so a virtual one is used.");
        Environment.SetEnvironmentVariable("DISPLAY", ":" + display);
        // The window library asks the system itself, which doesn't see what .NET sets.
        SetEnvironment("DISPLAY", ":" + display, 1);
    }

    private static bool Has(string name) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name));

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);
}

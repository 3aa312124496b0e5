using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quillet.Desktop;

/// <summary>Gives the window somewhere to open on a Linux computer without a screen, such as a build server.</summary>
internal static partial class VirtualScreen
{
    /// <param name="lasting">Whether it stays when a window closes, for programs that open several.</param>
    public static void StartIfNeeded(bool lasting = false)
    {
        if (!OperatingSystem.IsLinux() || Has("DISPLAY") || Has("WAYLAND_DISPLAY")) return;
        // It ends by itself when the window closes, however the game ends.
        var ending = lasting ? "-noreset" : "-terminate";
        var start = new ProcessStartInfo("Xvfb", $"-displayfd 1 {ending} -nolisten tcp -screen 0 2560x2560x24")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        Process server;
        try { server = Process.Start(start)!; }
        catch (Win32Exception)
        {
            // It isn't installed. The window will tell that it needs a screen.
            return;
        }
        if (lasting) AppDomain.CurrentDomain.ProcessExit += (_, _) => server.Kill();
        if (server.StandardOutput.ReadLine() is not { } display) return;
        Console.Error.WriteLine("There is no screen here, so a virtual one is used.");
        Environment.SetEnvironmentVariable("DISPLAY", ":" + display);
        // The window library asks the system itself, which doesn't see what .NET sets.
        SetEnvironment("DISPLAY", ":" + display, 1);
    }

    private static bool Has(string name) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name));

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);
}

using System.ComponentModel;
using System.Diagnostics;

namespace Quillet.Engine;

/// <summary>The computer's own programs for web pages, mail and folders.</summary>
public static class ExternalPrograms
{
    /// <summary>A program that can't open it says so soon; one that can may stay.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private static readonly string[] Known = ["https", "http", "mailto", "file"];

    /// <param name="refused">Called on the main thread if nothing opens it.</param>
    /// <param name="opened">Called there as soon as it is sure that something does.</param>
    public static void Open(string address, Action refused, Action? opened = null)
    {
        var safe = Uri.TryCreate(address, UriKind.Absolute, out var uri) && Known.Contains(uri.Scheme);
        if (Stage.Headless || !safe) Stage.Post(refused);
        else Task.Run(() =>
        {
            if (!Start(uri!.IsFile ? uri.LocalPath : uri.AbsoluteUri)) Stage.Post(refused);
            else if (opened is not null) Stage.Post(opened);
        });
    }

    private static bool Start(string address)
    {
        try
        {
            using var program = Process.Start(new ProcessStartInfo(address) { UseShellExecute = true });
            return program is null || !program.WaitForExit(Patience) || program.ExitCode == 0;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException or PlatformNotSupportedException) { return false; }
    }
}

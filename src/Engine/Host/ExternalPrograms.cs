using System.ComponentModel;
using System.Diagnostics;

namespace Quillet.Engine;

/// <summary>Opens web pages, mail addresses and folders with the system's default programs.</summary>
public static class ExternalPrograms
{
    /// <summary>A program that can't open an address exits with an error within this time. If it runs longer, it has opened the address.</summary>
    private static readonly TimeSpan MaxTimeToFail = TimeSpan.FromSeconds(3);

    private static readonly string[] AllowedSchemes = ["https", "http", "mailto"];

    /// <summary>
    /// Opens a web page or a new e-mail. Refuses all other addresses, because many addresses come from the service, and a file could be a program.
    /// </summary>
    /// <param name="onFailed">Called on the main thread if the address can't be opened.</param>
    /// <param name="onOpened">Called on the main thread once the address has been opened.</param>
    public static void Open(string address, Action onFailed, Action? onOpened = null) => Start(FindSafeAddress(address), onFailed, onOpened);

    /// <summary>Opens a folder of this computer.</summary>
    public static void OpenFolder(string path, Action onFailed, Action? onOpened = null) => Start(path, onFailed, onOpened);

    /// <summary>Returns the complete address of a web page or an e-mail, or null if the text is anything else.</summary>
    internal static string? FindSafeAddress(string address)
    {
        var isAllowed = Uri.TryCreate(address, UriKind.Absolute, out var uri) && AllowedSchemes.Contains(uri.Scheme);
        return isAllowed ? uri!.AbsoluteUri : null;
    }

    private static void Start(string? address, Action onFailed, Action? onOpened)
    {
        if (Stage.IsHeadless || address is null)
        {
            Stage.Post(onFailed);
            return;
        }
        Task.Run(() =>
        {
            if (!TryStart(address)) Stage.Post(onFailed);
            else if (onOpened is not null) Stage.Post(onOpened);
        });
    }

    private static bool TryStart(string address)
    {
        try
        {
            using var program = Process.Start(new ProcessStartInfo(address) { UseShellExecute = true });
            // Null means that a program that was already running has opened the address.
            return program is null || !program.WaitForExit(MaxTimeToFail) || program.ExitCode == 0;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException or PlatformNotSupportedException) { return false; }
    }
}

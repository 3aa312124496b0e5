using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>Shows a text when the game exits right after its start, such as an error. On Windows, a game has no console for such texts.</summary>
public static partial class StartupMessage
{
    /// <summary>The value of ATTACH_PARENT_PROCESS in the Windows API: the process that started the game.</summary>
    private const int ParentProcess = -1;

    /// <summary>
    /// Prints a text that was requested on the command line. On Windows, it appears in the console from which the game was started.
    /// </summary>
    public static void Print(string text)
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null) AttachConsole(ParentProcess);
        Console.WriteLine(text);
    }

    /// <summary>Prints why the game can't start. On Windows, also shows the text in a message box if there is no console.</summary>
    public static void ShowError(string text)
    {
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null)
            ShowMessageBox(owner: 0, text, Path.GetFileNameWithoutExtension(Environment.ProcessPath), type: 0);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowMessageBox(nint owner, string text, string? title, uint type);

    [LibraryImport("kernel32", EntryPoint = "AttachConsole")]
    private static partial int AttachConsole(int process);
}

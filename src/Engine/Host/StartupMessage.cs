using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>Shows texts when the game exits right after its start. On Windows, a game has no console that would show them.</summary>
public static partial class StartupMessage
{
    /// <summary>ATTACH_PARENT_PROCESS: the process that started this one.</summary>
    private const int ParentProcess = -1;

    /// <summary>Prints a text that was requested on the command line, on Windows to the console in which the game was started.</summary>
    public static void Print(string text)
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null) AttachConsole(ParentProcess);
        Console.WriteLine(text);
    }

    /// <summary>Prints why the game can't start, or shows a message box if nobody would see that.</summary>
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

using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>What the game says instead of starting. On Windows nobody may read what it writes.</summary>
public static partial class StartupMessage
{
    /// <summary>Stands for the program that started this one.</summary>
    private const int Parent = -1;

    /// <summary>What was asked for. Windows gives a game no console, so it borrows the one in which that was typed.</summary>
    public static void Print(string text)
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null) Attach(Parent);
        Console.WriteLine(text);
    }

    /// <summary>Why it can't start. If need be, a box says it.</summary>
    public static void ShowError(string text)
    {
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null)
            Show(0, text, Path.GetFileNameWithoutExtension(Environment.ProcessPath), 0);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int Show(nint owner, string text, string? title, uint kind);

    [LibraryImport("kernel32", EntryPoint = "AttachConsole")]
    private static partial int Attach(int process);
}

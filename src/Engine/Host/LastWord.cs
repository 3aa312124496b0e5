using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>Why the game can't start. On Windows nobody may read what it writes, and then a box says it.</summary>
public static partial class LastWord
{
    public static void Say(string text)
    {
        Console.Error.WriteLine(text);
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null) Show(0, text, Path.GetFileNameWithoutExtension(Environment.ProcessPath), 0);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int Show(nint owner, string text, string? title, uint kind);
}

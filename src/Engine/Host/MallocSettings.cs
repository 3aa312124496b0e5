using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// Where Linux hands out memory, freed blocks go back to the system only above a size that grows with each of them. Pictures
/// come and go, so the process would soon keep the room of many. A few megabytes it does keep: graphics drivers want some in each frame,
/// and to fetch them from the system takes as long as to draw.
/// </summary>
internal static partial class MallocSettings
{
    private const int Threshold = -3, Kept = -1, Megabyte = 1024 * 1024;

    public static void Apply()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { _ = SetOption(Threshold, Megabyte) + SetOption(Kept, 8 * Megabyte); }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Another C library, with ways of its own.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}

using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// Makes the game on Linux return the memory of released pictures to the system. By default, the C library only returns blocks above a certain size,
/// and each returned block can raise this limit. The game would then keep the memory of many pictures.
/// </summary>
internal static partial class MallocSettings
{
    // These settings are called M_MMAP_THRESHOLD and M_TRIM_THRESHOLD in malloc.h.
    private const int MmapThreshold = -3, TrimThreshold = -1;
    private const int Megabyte = 1024 * 1024;

    public static void Apply()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(MmapThreshold, Megabyte);
            // Lets the process keep some free memory. Graphics drivers need it in each frame, and getting it from the system again would take as long
            // as drawing.
            _ = SetOption(TrimThreshold, 8 * Megabyte);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Only the GNU C library has these settings. Without them, the game runs with the defaults.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}

using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>
/// Makes the C library on Linux return the memory of released pictures to the system. By default, only blocks above a threshold are returned, and each
/// returned block can raise the threshold. The process would then keep the memory of many pictures.
/// </summary>
internal static partial class MallocSettings
{
    // M_MMAP_THRESHOLD and M_TRIM_THRESHOLD in malloc.h.
    private const int MmapThreshold = -3, TrimThreshold = -1;
    private const int Megabyte = 1024 * 1024;

    public static void Apply()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(MmapThreshold, Megabyte);
            // Graphics drivers allocate some memory in each frame. Getting it from the system again would take as long as drawing.
            _ = SetOption(TrimThreshold, 8 * Megabyte);
        }
        catch (Exception error) when (error is EntryPointNotFoundException or DllNotFoundException)
        {
            // Only the GNU C library has these settings.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}

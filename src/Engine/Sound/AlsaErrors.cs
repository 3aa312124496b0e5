using System.Runtime.InteropServices;

namespace Quillet.Engine;

/// <summary>Keeps ALSA, the sound library of Linux, from printing many lines if there is no sound device.</summary>
internal static unsafe class AlsaErrors
{
    public static void Suppress()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var alsa)) return;
        if (!NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setErrorHandler)) return;
        ((delegate* unmanaged<delegate* unmanaged<byte*, int, byte*, int, byte*, void>, int>)setErrorHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format) { }
}

namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>Releases unused pictures and starts a garbage collection.</summary>
    public static void ClearMemory()
    {
        Stage.Pictures.ReleaseUnused();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
    }
}

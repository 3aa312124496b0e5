namespace Quillet.Game;

public static partial class CUtils
{
    /// <summary>Gives back what nothing uses any more.</summary>
    public static void ClearMemory()
    {
        Stage.Pictures.ReleaseUnused();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
    }
}

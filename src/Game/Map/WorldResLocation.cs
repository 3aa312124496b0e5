namespace Quillet.Game;

/// <summary>Identifies the files with a sub-world's levels and pictures. Both indices start at 0.</summary>
public readonly record struct WorldResLocation(int worldIndex, int subWorldIndex)
{
    /// <summary>
    /// The number of worlds with their own pictures. Later worlds reuse the pictures of the last <see cref="ReusedLandCount"/> of them in turn.
    /// </summary>
    public const int LandCount = 10;

    private const int ReusedLandCount = 8;

    /// <summary>The index of the world whose pictures are shown.</summary>
    public int LandIndex
    {
        get
        {
            if (worldIndex < LandCount) return worldIndex;
            var firstReused = LandCount - ReusedLandCount;
            return firstReused + (worldIndex - LandCount) % ReusedLandCount;
        }
    }

    /// <summary>The name of the sub-world's picture files, such as "3_1".</summary>
    public string PictureName => $"{LandIndex + 1}_{subWorldIndex + 1}";
}

namespace Quillet.Game;

/// <summary>
/// The worlds that are open on the map. A new one opens every month. Several sub-worlds can share levels and pictures, which are identified by
/// <see cref="WorldResLocation"/>.
/// </summary>
public sealed class MapData(MapWorldData[] worlds)
{
    public MapWorldData[] MapWroldArray { get; } = worlds;
    public int WorldCount => MapWroldArray.Length;
    public int SubWorldCount { get; } = worlds.Sum(static world => world.MapArray.Length);

    public WorldResLocation GetReferenceResWorldLocation(int world, int subWorld) =>
        MapWroldArray.ElementAtOrDefault(world)?.GetWorldResPos(world, subWorld) ?? new(world, subWorld);

    /// <summary>
    /// Returns the world with this index. If the player has won every level, the index is past the end, and the last world is returned.
    /// </summary>
    public MapWorldData? GetWorld(int world) => MapWroldArray.ElementAtOrDefault(Math.Min(world, WorldCount - 1));
}

/// <summary>Identifies the files with a sub-world's levels and pictures. Both indices start at 0.</summary>
public readonly record struct WorldResLocation(int worldIndex, int subWorldIndex)
{
    /// <summary>
    /// The number of worlds with their own pictures. Later worlds reuse the pictures of the last <see cref="ReusedLandCount"/> of them in turn.
    /// </summary>
    public const int LandCount = 10;

    private const int ReusedLandCount = 8;

    /// <summary>The index of the world whose pictures are shown.</summary>
    public int LandIndex => worldIndex < LandCount ? worldIndex : LandCount - ReusedLandCount + (worldIndex - LandCount) % ReusedLandCount;

    /// <summary>The name of the sub-world's picture files, such as "3_1".</summary>
    public string PictureName => $"{LandIndex + 1}_{subWorldIndex + 1}";
}

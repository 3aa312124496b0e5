namespace Quillet.Game;

/// <summary>
/// The worlds that the map has at present; a new one opens every month. Several sub-worlds may use the same levels and pictures, which are
/// found by their <see cref="WorldResLocation"/>.
/// </summary>
public sealed class MapData(MapWorldData[] worlds)
{
    public MapWorldData[] MapWroldArray { get; } = worlds;
    public int WorldCount => MapWroldArray.Length;
    public int SubWorldCount { get; } = worlds.Sum(static world => world.MapArray.Length);

    public WorldResLocation GetReferenceResWorldLocation(int world, int subWorld) =>
        MapWroldArray.ElementAtOrDefault(world)?.GetWorldResPos(world, subWorld) ?? new(world, subWorld);

    /// <summary>Returns the last world if the index is past the end, as for a player who has won every level.</summary>
    public MapWorldData? GetWorld(int world) => MapWroldArray.ElementAtOrDefault(Math.Min(world, WorldCount - 1));
}

/// <summary>Identifies the files of a sub-world: its levels and pictures. Both indices start at 0.</summary>
public readonly record struct WorldResLocation(int worldIndex, int subWorldIndex)
{
    /// <summary>The number of worlds with pictures of their own. Later worlds reuse those of the last <see cref="ReusedLandCount"/> in turn.</summary>
    public const int LandCount = 10;

    private const int ReusedLandCount = 8;

    /// <summary>Index of the world whose pictures are shown.</summary>
    public int LandIndex => worldIndex < LandCount ? worldIndex : LandCount - ReusedLandCount + (worldIndex - LandCount) % ReusedLandCount;

    /// <summary>The name of the sub-world's pictures, such as "3_1".</summary>
    public string PictureName => $"{LandIndex + 1}_{subWorldIndex + 1}";
}

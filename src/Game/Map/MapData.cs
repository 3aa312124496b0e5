namespace Quillet.Game;

/// <summary>
/// The worlds of the map that are open now. Their sub-worlds share files: what is loaded or shown for a place on the map is
/// found by its <see cref="WorldResLocation"/>.
/// </summary>
public sealed class MapData(MapWorldData[] worlds)
{
    public MapWorldData[] MapWroldArray { get; } = worlds;
    public int WorldCount => MapWroldArray.Length;
    public int SubWorldCount { get; } = worlds.Sum(static world => world.MapArray.Length);

    public WorldResLocation GetReferenceResWorldLocation(int world, int subWorld) =>
        MapWroldArray.ElementAtOrDefault(world)?.GetWorldResPos(world, subWorld) ?? new(world, subWorld);

    /// <summary>Past the end the last one: a player who has won everything stands there.</summary>
    public MapWorldData? GetWorld(int world) => MapWroldArray.ElementAtOrDefault(Math.Min(world, WorldCount - 1));
}

/// <summary>A sub-world among the files, counted from 0.</summary>
public readonly record struct WorldResLocation(int worldIndex, int subWorldIndex)
{
    /// <summary>So many worlds have a land of their own. Those after them borrow the lands of the last eight, in turn.</summary>
    public const int LandCount = 10;
    private const int Lent = 8;

    /// <summary>The world whose pictures are shown here.</summary>
    public int LandIndex => worldIndex < LandCount ? worldIndex : LandCount - Lent + (worldIndex - LandCount) % Lent;

    /// <summary>What these pictures are called, such as "3_1".</summary>
    public string PictureName => $"{LandIndex + 1}_{subWorldIndex + 1}";
}

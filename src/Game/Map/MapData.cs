namespace Quillet.Game;

/// <summary>
/// The worlds that are open on the map; see <see cref="LevelLoopController"/>. Several sub-worlds can share levels and pictures, which are identified
/// by <see cref="WorldResLocation"/>.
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

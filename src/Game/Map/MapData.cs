namespace Quillet.Game;

/// <summary>The worlds of the map.</summary>
public sealed class MapData
{
    public const int WorldCount = 10;

    /// <summary>Whose level file and pictures a sub-world uses.</summary>
    public WorldResLocation GetReferenceResWorldLocation(int world, int subWorld) => new(world, subWorld);
}

/// <summary>A sub-world among the files, counted from 0.</summary>
public readonly record struct WorldResLocation(int worldIndex, int subWorldIndex);

using System.Numerics;

namespace Quillet.Game.Bowl;

// The helpers of the bowl game: magnet, undo, shuffle, and a frozen clock.
public sealed partial class Tile3dController
{
    /// <summary>How long a tile takes to fly from the tray back into the bowl, in seconds.</summary>
    private const float FlightDuration = 1.5f;

    private const float GrowDuration = 1, FreezeDuration = 10;

    /// <summary>If several tiles fly back into the bowl, they start at this interval, in seconds.</summary>
    private const float ThrowInterval = 0.05f;

    private readonly BowlProps props = new();

    /// <summary>Tiles that are flying back from the tray into the bowl.</summary>
    private readonly List<TileEntity> revertingTiles = [];

    /// <summary>The height of the highest tile at the start of the level, but at least 1.</summary>
    private float layoutHeight = 1;

    /// <summary>How strongly a shuffle throws the tiles up.</summary>
    public float ShuffleImpulse { get; init; } = 10;

    /// <summary>Whether the player has just used a helper, such as the magnet, and can't take tiles for a moment.</summary>
    public bool IsPropPost => props.IsPost;

    /// <summary>Whether all tiles that the player has taken have arrived in the tray.</summary>
    public bool HaveTilesArrived => arrivalTimeLeft <= 0;

    /// <summary>Whether the player can use the magnet now, and it would find tiles.</summary>
    public bool HasMagnetTargets => CanUseMagnet() && FindMagnetTargets().Count > 0;

    public bool CanUseMagnet() => CanUse(props.Magnet);
    public bool CanUseRevert() => Tray.Tiles.Count > 0 && CanUse(props.Revert);
    public bool CanUseShuffle() => CanUse(props.Shuffle);
    public bool CanUseFrozen() => !IsDecided && freezeTimeLeft <= 0;

    /// <summary>Returns whether a tile is flying from the tray back into the bowl.</summary>
    public bool IsReverting(TileEntity tile) => revertingTiles.Contains(tile);

    /// <summary>Uses the magnet: it moves tiles from the bowl into the tray, so that three equal ones disappear. Returns false if it finds none.</summary>
    public bool Magnet()
    {
        if (!CanUseMagnet()) return false;
        var targets = FindMagnetTargets();
        if (targets.Count == 0) return false;
        props.Magnet.Use();
        foreach (var tile in targets) MoveToEliminate(tile);
        return true;
    }

    /// <summary>Throws the last tile in the tray back into the bowl.</summary>
    public bool RevertOne()
    {
        if (!CanUseRevert()) return false;
        var randomX = float.Lerp(Tile3dConst.TileMapMinX, Tile3dConst.TileMapMaxX, random.NextSingle());
        ThrowLastTileBack(targetX: randomX * 0.5f);
        return true;
    }

    /// <summary>
    /// Throws several tiles from the tray back into the bowl, because the player has paid to continue a lost level. This also works while the player has to
    /// wait before using a helper again.
    /// </summary>
    public void ThrowTilesBack(int count)
    {
        for (var i = 1; i <= count; i++) DelayCall(ThrowInterval * i, () => ThrowLastTileBack());
    }

    /// <summary>Shuffles the tiles in the bowl by throwing all of them up.</summary>
    public bool Shuffle()
    {
        if (!CanUseShuffle()) return false;
        props.Shuffle.Use();
        physics.StartTurningToPlayer();
        foreach (var tile in tilesInBowl)
        {
            var pitch = random.Next(45);
            var yaw = random.Next(360);
            var rotation = CreateRotation(Vector3.UnitY, yaw) * CreateRotation(Vector3.UnitX, pitch);
            tile.Body?.ApplyImpulse(ShuffleImpulse * Vector3.Transform(Vector3.UnitY, rotation));
        }
        return true;
    }

    /// <summary>Stops the clock for some seconds.</summary>
    public bool Frozen()
    {
        if (!CanUseFrozen()) return false;
        freezeTimeLeft += FreezeDuration;
        return true;
    }

    private bool CanUse(Tile3dProp prop) => !IsDecided && HaveTilesArrived && prop.CanUse();

    /// <summary>Returns the tiles in the bowl that the magnet would move into the tray.</summary>
    private List<TileEntity> FindMagnetTargets()
    {
        var (kind, count) = ChooseMagnetMatch();
        return [.. tilesInBowl.Where(tile => tile.Id == kind && !IsReverting(tile)).Take(count)];
    }

    /// <summary>Chooses a kind of tile for the magnet. Returns how many of these tiles are needed to make three in the tray.</summary>
    private (string? Kind, int Count) ChooseMagnetMatch()
    {
        // Tiles in the tray that are a goal of the level are completed first.
        var goalMatch = Tray.FindIncompleteMatch(GoalCards.ContainsKey);
        if (goalMatch.Missing > 0) return goalMatch;
        // If the tray has no space for three new tiles, any tiles in the tray are completed.
        if (RemainSpace < Tile3dConst.MatchSize) return Tray.FindIncompleteMatch(id => !GoalCards.ContainsKey(id));
        return (GoalCards.FirstOrDefault(static card => card.Value >= Tile3dConst.MatchSize).Key, Tile3dConst.MatchSize);
    }

    /// <summary>Throws the last tile in the tray back into the bowl.</summary>
    /// <param name="targetX">Where the tile lands, relative to the middle of the bowl. If null, it flies nearly straight ahead.</param>
    private void ThrowLastTileBack(float? targetX = null)
    {
        if (Tray.Tiles.Count == 0) return;
        props.Revert.Use();
        var tile = Tray.Tiles[^1];
        Tray.Tiles.RemoveAt(Tray.Tiles.Count - 1);
        tilesInBowl.Add(tile);
        // Start closer to the camera, in front of the other tiles.
        var distance = Math.Min(layoutHeight * 0.5f, 1);
        tile.PutAt(tile.Position + BowlPhysics.DirectionToCamera * distance, tile.Rotation);
        tile.OnEnterChessboardArea(GrowDuration);
        ChangeGoalCount(tile.Id, 1);
        physics.LetThroughWalls(tile);
        var startAngle = random.Next(20, 45);
        tile.Body!.ApplyImpulse(BowlPhysics.GetThrowImpulse(tile.Position, targetX ?? tile.Position.X * 0.4f, startAngle));
        revertingTiles.Add(tile);
        DelayCall(FlightDuration, () =>
        {
            revertingTiles.Remove(tile);
            physics.StopAtWalls(tile);
        });
    }

    private static Quaternion CreateRotation(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * (MathF.PI / 180));
}

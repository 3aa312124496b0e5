using System.Numerics;

namespace Quillet.Game.Bowl;

// The helpers (props) of the bowl game: magnet, return of a tile, shuffle and frozen clock. After each use, none of them can be used for a moment.
public sealed partial class Tile3dController
{
    /// <summary>How long a tile can fly from the tray back into the bowl.</summary>
    private const float FlightDuration = 1.5f;

    private const float GrowDuration = 1, FreezeDuration = 10;

    /// <summary>Seconds between two tiles, if several are thrown back into the bowl.</summary>
    private const float ThrowInterval = 0.05f;

    private readonly (Tile3dProp Magnet, Tile3dProp Revert, Tile3dProp Shuffle) props = CreateProps();

    /// <summary>Tiles that are flying back from the tray into the bowl.</summary>
    private readonly List<TileEntity> revertingTiles = [];

    /// <summary>The height of the highest tile in the layout, at least 1.</summary>
    private float layoutHeight = 1;

    /// <summary>The impulse with which the shuffle throws tiles up.</summary>
    public float ShuffleImpulse { get; init; } = 10;

    /// <summary>Whether the player can't take tiles yet, because a helper such as the magnet was just used.</summary>
    public bool IsPropPost => props.Magnet.IsPost || props.Revert.IsPost || props.Shuffle.IsPost;

    /// <summary>Whether no tile is moving into the tray.</summary>
    public bool HaveTilesArrived => arrivalTimeLeft <= 0;

    /// <summary>Whether the magnet can be used and would find tiles.</summary>
    public bool HasMagnetTargets
    {
        get
        {
            if (!CanUseMagnet()) return false;
            var (kind, count) = ChooseMagnetTarget();
            return FindTiles(kind, count).Count > 0;
        }
    }

    public bool CanUseMagnet() => CanUse(props.Magnet);
    public bool CanUseRevert() => tray.Count > 0 && CanUse(props.Revert);
    public bool CanUseShuffle() => CanUse(props.Shuffle);
    public bool CanUseFrozen() => !IsDecided && freezeTimeLeft <= 0;

    /// <summary>Returns whether the tile is flying back from the tray into the bowl.</summary>
    public bool IsReverting(TileEntity tile) => revertingTiles.Contains(tile);

    /// <summary>Moves tiles that complete a match from the bowl into the tray. Returns false if there are none.</summary>
    public bool Magnet()
    {
        if (!CanUseMagnet()) return false;
        var (kind, count) = ChooseMagnetTarget();
        var targets = FindTiles(kind, count);
        if (targets.Count == 0) return false;
        props.Magnet.Use();
        foreach (var tile in targets) MoveToEliminate(tile);
        return true;
    }

    /// <summary>Returns tiles of a kind that lie in the bowl, at most this many.</summary>
    private List<TileEntity> FindTiles(string? kind, int count) =>
        [.. tilesInBowl.Where(tile => tile.Id == kind && !revertingTiles.Contains(tile)).Take(count)];

    /// <summary>Throws the last tile of the tray back into the bowl.</summary>
    public bool RevertOne()
    {
        if (!CanUseRevert()) return false;
        var randomX = float.Lerp(Tile3dConst.TileMapMinX, Tile3dConst.TileMapMaxX, random.NextSingle());
        ThrowLastTileBack(targetX: randomX * 0.5f);
        return true;
    }

    /// <summary>
    /// Throws several tiles of the tray back into the bowl when the player has paid to go on after a loss. Cooldown times don't prevent this.
    /// </summary>
    public void Revert(int count)
    {
        for (var i = 1; i <= count; i++) DelayCall(ThrowInterval * i, () => ThrowLastTileBack());
    }

    /// <summary>Throws all tiles in the bowl up in random directions.</summary>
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

    /// <summary>Freezes the clock for a while.</summary>
    public bool Frozen()
    {
        if (!CanUseFrozen()) return false;
        freezeTimeLeft += FreezeDuration;
        return true;
    }

    private bool CanUse(Tile3dProp prop) => !IsDecided && HaveTilesArrived && prop.CanUse();

    /// <summary>Creates the magnet, the return and the shuffle. While one of them takes effect, the others can't be used.</summary>
    private static (Tile3dProp Magnet, Tile3dProp Revert, Tile3dProp Shuffle) CreateProps()
    {
        var magnet = new Tile3dProp(id: 1, cooldown: 0.3f, effectDuration: 0.4f, postDuration: 0.4f);
        var revert = new Tile3dProp(id: 2, cooldown: 0.1f, effectDuration: 2, postDuration: 0.1f);
        var shuffle = new Tile3dProp(id: 3, cooldown: 2, effectDuration: 2, postDuration: 1.5f);
        magnet.AddMutualProp(revert, shuffle);
        revert.AddMutualProp(magnet, shuffle);
        shuffle.AddMutualProp(revert, magnet);
        return (magnet, revert, shuffle);
    }

    private void UpdateProps(float seconds)
    {
        props.Magnet.Update(seconds);
        props.Revert.Update(seconds);
        props.Shuffle.Update(seconds);
    }

    /// <summary>
    /// Returns which kind of tile the magnet attracts, and how many. First choice is a match in the tray that counts for a goal; second a
    /// whole match for a goal from the bowl. If the tray has no space for that, it is any match in the tray.
    /// </summary>
    private (string? Kind, int Count) ChooseMagnetTarget()
    {
        var goalMatch = FindIncompleteMatch(GoalCards.ContainsKey);
        if (goalMatch.Missing > 0) return goalMatch;
        if (RemainSpace < Tile3dConst.MatchSize) return FindIncompleteMatch(id => !GoalCards.ContainsKey(id));
        return (GoalCards.FirstOrDefault(static card => card.Value >= Tile3dConst.MatchSize).Key, Tile3dConst.MatchSize);
    }

    /// <summary>
    /// Returns the kind in the tray that needs the most tiles for a match, among those for which there is enough space; null and 0 if there is none.
    /// </summary>
    /// <param name="isCandidate">Returns whether a kind is considered.</param>
    private (string? Kind, int Missing) FindIncompleteMatch(Func<string, bool> isCandidate)
    {
        string? bestKind = null;
        var mostMissing = 0;
        foreach (var kind in tray.Where(tile => isCandidate(tile.Id)).GroupBy(static tile => tile.Id))
        {
            var missing = Tile3dConst.MatchSize - kind.Count();
            if (RemainSpace < missing || missing <= mostMissing) continue;
            bestKind = kind.Key;
            mostMissing = missing;
        }
        return (bestKind, mostMissing);
    }

    /// <summary>Throws the last tile of the tray over the rim into the bowl.</summary>
    /// <param name="targetX">Where the tile lands, from the middle of the bowl; if left out, it flies nearly straight ahead.</param>
    private void ThrowLastTileBack(float? targetX = null)
    {
        if (tray.Count == 0) return;
        props.Revert.Use();
        var tile = tray[^1];
        tray.RemoveAt(tray.Count - 1);
        tilesInBowl.Add(tile);
        // Start nearer to the camera, so that the tile is above the others.
        var distance = Math.Min(layoutHeight * 0.5f, 1);
        tile.PutAt(tile.Position + BowlPhysics.DirectionToCamera * distance, tile.Rotation);
        tile.OnEnterChessboardArea(GrowDuration);
        ChangeGoalCount(tile.Id, 1);
        physics.LetThroughWalls(tile);
        tile.Body!.ApplyImpulse(GetThrowImpulse(tile.Position, targetX ?? tile.Position.X * 0.4f));
        revertingTiles.Add(tile);
        DelayCall(FlightDuration, () =>
        {
            revertingTiles.Remove(tile);
            physics.StopAtWalls(tile);
        });
    }

    /// <summary>Returns the impulse with which a tile flies to the middle of the bowl in a parabola, at a random angle.</summary>
    /// <param name="targetX">How far beside the middle it lands.</param>
    private Vector3 GetThrowImpulse(Vector3 start, float targetX)
    {
        // Measured from the vertical.
        var angle = random.Next(20, 45) * (MathF.PI / 180);
        var distance = new Vector3(targetX - start.X, 0, -start.Z);
        var speed = MathF.Sqrt(BowlPhysics.Gravity * distance.Length() / MathF.Sin(2 * angle));
        return speed * (Vector3.Normalize(distance) * MathF.Sin(angle) + Vector3.UnitY * MathF.Cos(angle));
    }

    private static Quaternion CreateRotation(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * (MathF.PI / 180));
}

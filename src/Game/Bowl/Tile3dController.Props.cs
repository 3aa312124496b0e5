using System.Numerics;

namespace Quillet.Game.Bowl;

// The props of the bowl game, and their cooldown times.
public sealed partial class Tile3dController
{
    /// <summary>How long a tile can fly from the tray back into the bowl.</summary>
    private const float FlightDuration = 1.5f;
    private const float GrowDuration = 1, FreezeDuration = 10;

    private readonly Tile3dProp propMagnet = new(1, 0.3f, 0.4f, 0.4f);
    private readonly Tile3dProp propRevert = new(2, 0.1f, 2, 0.1f);
    private readonly Tile3dProp propShuffle = new(3, 2, 2, 1.5f);
    /// <summary>Tiles that are flying back from the tray into the bowl.</summary>
    private readonly List<TileEntity> revertings = [];
    private Tile3dProp[]? props;
    /// <summary>The height of the highest tile in the layout, at least 1.</summary>
    private float mapHeight = 1;

    /// <summary>The impulse with which the shuffle throws tiles up.</summary>
    public float force { get; init; } = 10;

    /// <summary>Returns whether the tile is flying back from the tray into the bowl.</summary>
    public bool IsReverting(TileEntity entity) => revertings.Contains(entity);

    /// <summary>Whether the player can't take tiles yet, because a prop was just used.</summary>
    public bool IsPropPost => Props.Any(static prop => prop.IsPost);
    /// <summary>Whether no tile is moving into the tray.</summary>
    public bool EntityMoveDownEnd => entityMovingDown <= 0;

    private Tile3dProp[] Props => props ??= InitProp();

    public bool CanUseMagnet() => CanUse(0);
    public bool CanUseRevert() => eliminateAreaItems.Count > 0 && CanUse(1);
    public bool CanUseShuffle() => CanUse(2);
    public bool CanUseFrozen() => !IsDecided && pauseTime <= 0;

    /// <summary>Whether the magnet can be used and would find tiles.</summary>
    public bool HasMagnetTargets
    {
        get
        {
            if (!CanUseMagnet()) return false;
            var (target, count) = ChooseMagnetTarget();
            return GetSomeTargetCards(target, count).Count > 0;
        }
    }

    /// <summary>Moves tiles that complete a match from the bowl into the tray. Returns false if there are none.</summary>
    public bool Magnet()
    {
        if (!CanUseMagnet()) return false;
        var (target, count) = ChooseMagnetTarget();
        var tiles = GetSomeTargetCards(target, count);
        if (tiles.Count == 0) return false;
        propMagnet.Use();
        foreach (var tile in tiles) MoveToEliminate(tile);
        return true;
    }

    public List<TileEntity> GetSomeTargetCards(string? targetCardId, int count) =>
        [.. ChessboradItems.Where(entity => entity.Id == targetCardId && !revertings.Contains(entity)).Take(count)];

    /// <summary>Throws the last tile of the tray back into the bowl.</summary>
    public bool RevertOne()
    {
        if (!CanUseRevert()) return false;
        RevertInner(float.Lerp(Tile3dConst.TileMapMinX, Tile3dConst.TileMapMaxX, random.NextSingle()) * 0.5f);
        return true;
    }

    /// <summary>
    /// Throws several tiles of the tray back into the bowl when the player has paid to go on after a loss. Cooldown times don't prevent this.
    /// </summary>
    public void Revert(int count)
    {
        for (var i = 1; i <= count; i++) DelayCall(0.05f * i, () => RevertInner());
    }

    /// <summary>Throws all tiles in the bowl up in random directions.</summary>
    public bool Shuffle()
    {
        if (!CanUseShuffle()) return false;
        propShuffle.Use();
        physics.StartTurningToPlayer();
        foreach (var entity in ChessboradItems)
        {
            var pitch = random.Next(45);
            var yaw = random.Next(360);
            var rotation = CreateRotation(Vector3.UnitY, yaw) * CreateRotation(Vector3.UnitX, pitch);
            entity.Body?.ApplyImpulse(force * Vector3.Transform(Vector3.UnitY, rotation));
        }
        return true;
    }

    /// <summary>Freezes the clock for a while.</summary>
    public bool Frozen()
    {
        if (!CanUseFrozen()) return false;
        pauseTime += FreezeDuration;
        return true;
    }

    private bool CanUse(int propIndex) => !IsDecided && EntityMoveDownEnd && Props[propIndex].CanUse();

    private Tile3dProp[] InitProp()
    {
        propMagnet.AddMutualProp(propRevert, propShuffle);
        propRevert.AddMutualProp(propMagnet, propShuffle);
        propShuffle.AddMutualProp(propRevert, propMagnet);
        return [propMagnet, propRevert, propShuffle];
    }

    private void UpdateProp(float elapse)
    {
        foreach (var prop in Props) prop.Update(elapse);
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
        foreach (var kind in eliminateAreaItems.Where(entity => isCandidate(entity.Id)).GroupBy(static entity => entity.Id))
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
    private void RevertInner(float? targetX = null)
    {
        if (eliminateAreaItems.Count == 0) return;
        propRevert.Use();
        var entity = eliminateAreaItems[^1];
        eliminateAreaItems.RemoveAt(eliminateAreaItems.Count - 1);
        ChessboradItems.Add(entity);
        // Start nearer to the camera, so that the tile is above the others.
        var tilt = BowlPhysics.CameraTilt * (MathF.PI / 180);
        var directionToCamera = new Vector3(0, MathF.Sin(tilt), MathF.Cos(tilt));
        entity.PutAt(entity.Position + directionToCamera * Math.Min(mapHeight * 0.5f, 1), entity.Rotation);
        entity.OnEnterChessboardArea(GrowDuration);
        CheckGoal(entity, 1);
        physics.DisableWall(entity);
        entity.Body!.ApplyImpulse(GetThrowImpulse(entity.Position, targetX ?? entity.Position.X * 0.4f));
        revertings.Add(entity);
        DelayCall(FlightDuration, () =>
        {
            revertings.Remove(entity);
            physics.EnableWall(entity);
        });
    }

    /// <summary>Returns the impulse with which a tile flies to the middle of the bowl in a parabola, at a random angle.</summary>
    /// <param name="targetX">How far beside the middle it lands.</param>
    private Vector3 GetThrowImpulse(Vector3 start, float targetX)
    {
        // From the vertical.
        var angle = random.Next(20, 45) * (MathF.PI / 180);
        var distance = new Vector3(targetX - start.X, 0, -start.Z);
        var speed = MathF.Sqrt(BowlPhysics.Gravity * distance.Length() / MathF.Sin(2 * angle));
        return speed * (Vector3.Normalize(distance) * MathF.Sin(angle) + Vector3.UnitY * MathF.Cos(angle));
    }

    private static Quaternion CreateRotation(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * (MathF.PI / 180));
}

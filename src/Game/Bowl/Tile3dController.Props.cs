using System.Numerics;

namespace Quillet.Game.Bowl;

// The props, and the waiting times that keep them and taps apart.
public sealed partial class Tile3dController
{
    private const float FlightTime = 1.5f, GrowTime = 1, FrozenTime = 10;

    private readonly Tile3dProp propMagnet = new(1, 0.3f, 0.4f, 0.4f);
    private readonly Tile3dProp propRevert = new(2, 0.1f, 2, 0.1f);
    private readonly Tile3dProp propShuffle = new(3, 2, 2, 1.5f);
    private readonly List<TileEntity> revertings = [];
    private Tile3dProp[]? props;
    private float mapHeight = 1;

    /// <summary>How strongly a throw sends things up.</summary>
    public float force { get; init; } = 10;

    /// <summary>Whether it is still on its way back from the tray.</summary>
    public bool IsReverting(TileEntity entity) => revertings.Contains(entity);

    public bool IsPropPost => Props.Any(static prop => prop.IsPost);
    /// <summary>Nothing is on its way into the tray.</summary>
    public bool EntityMoveDownEnd => entityMovingDown <= 0;

    private Tile3dProp[] Props => props ??= InitProp();

    public bool CanUseMagnet() => CanUse(0);
    public bool CanUseRevert() => eliminateAreaItems.Count > 0 && CanUse(1);
    public bool CanUseShuffle() => CanUse(2);
    public bool CanUseFrozen() => !IsDecided && pauseTime <= 0;

    /// <summary>Whether it can be used, and would move something.</summary>
    public bool HasMagnetTargets => CanUseMagnet() && Attracted() is var (target, count) && GetSomeTargetCards(target, count).Count > 0;

    /// <summary>Draws the tiles that make a three out of the bowl. False when none came.</summary>
    public bool Magnet()
    {
        if (!CanUseMagnet()) return false;
        var (target, count) = Attracted();
        var tiles = GetSomeTargetCards(target, count);
        if (tiles.Count == 0) return false;
        propMagnet.Use();
        foreach (var tile in tiles) MoveToEliminate(tile);
        return true;
    }

    public List<TileEntity> GetSomeTargetCards(string? targetCardId, int count) =>
        [.. ChessboradItems.Where(entity => entity.Id == targetCardId && !revertings.Contains(entity)).Take(count)];

    /// <summary>Sends the last tile of the tray back.</summary>
    public bool RevertOne()
    {
        if (!CanUseRevert()) return false;
        RevertInner(float.Lerp(Tile3dConst.TileMapMinX, Tile3dConst.TileMapMaxX, chance.NextSingle()) * 0.5f);
        return true;
    }

    /// <summary>Sends the last tiles back, whatever the props' waiting times say: it was paid for.</summary>
    public void Revert(int count)
    {
        for (var i = 1; i <= count; i++) DelayCall(0.05f * i, () => RevertInner());
    }

    /// <summary>Throws all that lies in the bowl up again.</summary>
    public bool Shuffle()
    {
        if (!CanUseShuffle()) return false;
        propShuffle.Use();
        heap.StartTurningToPlayer();
        foreach (var entity in ChessboradItems)
        {
            var (pitch, yaw) = (chance.Next(45), chance.Next(360));
            entity.Body?.ApplyImpulse(force * Vector3.Transform(Vector3.UnitY, About(Vector3.UnitY, yaw) * About(Vector3.UnitX, pitch)));
        }
        return true;
    }

    /// <summary>Holds the clock.</summary>
    public bool Frozen()
    {
        if (!CanUseFrozen()) return false;
        pauseTime += FrozenTime;
        return true;
    }

    private bool CanUse(int prop) => !IsDecided && EntityMoveDownEnd && Props[prop].CanUse();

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

    /// <summary>Which kind the magnet draws, and how many: those of a goal first, then a whole three, then whatever fits.</summary>
    private (string?, int) Attracted()
    {
        var (goal, need) = Missing(GoalCards.ContainsKey);
        if (need > 0) return (goal, need);
        if (RemainSpace < Tile3dConst.Group) return Missing(id => !GoalCards.ContainsKey(id));
        return (GoalCards.FirstOrDefault(static card => card.Value >= Tile3dConst.Group).Key, Tile3dConst.Group);
    }

    /// <summary>The kind of the tray that lacks most for a three and still has room for it.</summary>
    private (string?, int) Missing(Func<string, bool> counts)
    {
        var (best, most) = (default(string), 0);
        foreach (var kind in eliminateAreaItems.Where(entity => counts(entity.Id)).GroupBy(static entity => entity.Id))
        {
            var need = Tile3dConst.Group - kind.Count();
            if (RemainSpace >= need && need > most) (best, most) = (kind.Key, need);
        }
        return (best, most);
    }

    /// <summary>Throws the last tile of the tray over the rim of the bowl.</summary>
    /// <param name="aim">How far to the side of the bowl's middle it comes down; nearly straight on if left out.</param>
    private void RevertInner(float? aim = null)
    {
        if (eliminateAreaItems.Count == 0) return;
        propRevert.Use();
        var entity = eliminateAreaItems[^1];
        eliminateAreaItems.RemoveAt(eliminateAreaItems.Count - 1);
        ChessboradItems.Add(entity);
        var tilt = BowlPhysics.CameraTilt * (MathF.PI / 180);
        entity.PutAt(entity.Position + new Vector3(0, MathF.Sin(tilt), MathF.Cos(tilt)) * Math.Min(mapHeight * 0.5f, 1), entity.Rotation);
        entity.OnEnterChessboardArea(GrowTime);
        CheckGoal(entity, 1);
        heap.DisableWall(entity);
        entity.Body!.ApplyImpulse(Aim(entity.Position, aim ?? entity.Position.X * 0.4f));
        revertings.Add(entity);
        DelayCall(FlightTime, () =>
        {
            revertings.Remove(entity);
            heap.EnableWall(entity);
        });
    }

    /// <summary>The push with which a thing comes down in the bowl, steeply or less so.</summary>
    private Vector3 Aim(Vector3 from, float aim)
    {
        var pitch = chance.Next(20, 45) * (MathF.PI / 180);
        var way = new Vector3(aim - from.X, 0, -from.Z);
        var speed = MathF.Sqrt(BowlPhysics.Gravity * way.Length() / MathF.Sin(2 * pitch));
        return speed * (Vector3.Normalize(way) * MathF.Sin(pitch) + Vector3.UnitY * MathF.Cos(pitch));
    }

    private static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * (MathF.PI / 180));
}

namespace Quillet.Game;

// Further effects for the cells of the board.
public sealed partial class ObjectPool
{
    /// <summary>Particle effects for a cell that the player has chosen for a hint.</summary>
    public SimpleObjectPool<Node> SpecificSelectEffectPool => field ??= CreateNodePool(CellEffects.CreateSplash, 2);
}

namespace Quillet.Game.Bowl;

/// <summary>The helpers magnet, undo and shuffle. While one of them is working, the player can't use the others.</summary>
public sealed class BowlProps
{
    public BowlProps()
    {
        Magnet.AddMutualProp(Revert, Shuffle);
        Revert.AddMutualProp(Magnet, Shuffle);
        Shuffle.AddMutualProp(Revert, Magnet);
    }

    public Tile3dProp Magnet { get; } = new(id: 1, cooldown: 0.3f, effectDuration: 0.4f, postDuration: 0.4f);
    public Tile3dProp Revert { get; } = new(id: 2, cooldown: 0.1f, effectDuration: 2, postDuration: 0.1f);
    public Tile3dProp Shuffle { get; } = new(id: 3, cooldown: 2, effectDuration: 2, postDuration: 1.5f);

    /// <summary>Whether the player has just used a helper, and can't take tiles for a moment.</summary>
    public bool IsPost => Magnet.IsPost || Revert.IsPost || Shuffle.IsPost;

    public void Update(float seconds)
    {
        Magnet.Update(seconds);
        Revert.Update(seconds);
        Shuffle.Update(seconds);
    }
}

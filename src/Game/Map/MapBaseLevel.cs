namespace Quillet.Game;

/// <summary>A level on a map, as a component of its button.</summary>
public abstract class MapBaseLevel : Component
{
    // How the level looks when it is passed, current or closed.
    public Picture? solvedSprite { get; init; }
    public Picture? currentSprite { get; init; }
    public Picture? lockedSprite { get; init; }

    public virtual void OnClick() { }
    public virtual void Initialize() { }
}

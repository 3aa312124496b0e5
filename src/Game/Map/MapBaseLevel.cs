namespace Quillet.Game;

/// <summary>Controls the button of a level on a map.</summary>
public abstract class MapBaseLevel : Component
{
    // The button's pictures for a completed, the current and a locked level.
    public Picture? solvedSprite { get; init; }
    public Picture? currentSprite { get; init; }
    public Picture? lockedSprite { get; init; }

    public virtual void OnClick() { }
    public virtual void Initialize() { }
}

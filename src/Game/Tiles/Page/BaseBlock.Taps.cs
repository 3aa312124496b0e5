namespace Quillet.Game.Tiles;

// Reacts to taps on the tile.
public sealed partial class BaseBlock : IPointerTarget
{
    /// <summary>The scale of a tile while the player presses it.</summary>
    private const float EnlargedScale = 1.12f;

    private const float PressDuration = 0.12f;

    private readonly Action<BaseBlock> onTap;
    private Tween? pressTween;

    /// <summary>Returns whether the player can tap the tile now. If not, the tile doesn't grow when the player presses it.</summary>
    public Func<Tile, bool> CanTap { get; init; } = static _ => true;

    /// <summary>Acts as if the player had tapped the tile.</summary>
    public void Press() => onTap(this);

    void IPointerTarget.OnPress(Vec2 screenPosition) => AnimatePress(EnlargedScale);
    void IPointerTarget.OnCancel() => AnimatePress(1);

    void IPointerTarget.OnRelease(Vec2 screenPosition, bool isInside)
    {
        AnimatePress(1);
        if (!isInside) return;
        onTap(this);
        // Count a double click as a single click. Otherwise, the second click would take the tile behind this one, or deselect this tile again.
        if (IsFlying || IsHighlighted) Stage.Input.IgnoreSecondClick(screenPosition);
    }

    // A moving tile doesn't block taps on the tiles below.
    protected override bool ContainsPoint(Vec2 point, Vec2 size) => !IsFlying && base.ContainsPoint(point, size);

    private void AnimatePress(float scale)
    {
        pressTween?.Kill();
        if (scale > 1 && !CanTap(Tile)) return;
        pressTween = this.TweenValue(PressScale, scale, PressDuration, value =>
        {
            PressScale = value;
            // Draw an enlarged tile above its neighbours.
            DrawOrder = value > 1 ? 1 : 0;
        });
    }
}

namespace Quillet.Game.Tiles;

/// <summary>Where a tile belongs on the page.</summary>
public readonly record struct BlockPlacement(Node Parent, Vec2 Position, float Scale);

/// <summary>Moves tiles in a circle around the middle of the board, and then to new positions.</summary>
internal static class CircleAnimation
{
    private const float Duration = 1.2f;

    /// <param name="getPlacement">Returns the new position of a tile.</param>
    public static IEnumerator<Wait> Play(UITileGameMain2 page, IReadOnlyCollection<BaseBlock> blocks, Func<Tile, BlockPlacement> getPlacement)
    {
        using var pointerLock = UITileGameMain2.LockPointer();
        foreach (var block in blocks)
        {
            Move(page, block, getPlacement(block.Tile)).Then(() =>
            {
                // Ask for the position again: it changes if the window is resized during the animation.
                var (_, position, scale) = getPlacement(block.Tile);
                block.PutAt(position, scale);
            });
        }
        yield return Wait.Seconds(Duration);
    }

    private static Tween Move(UITileGameMain2 page, BaseBlock block, BlockPlacement target)
    {
        block.SetParent(target.Parent, keepWorldPosition: true);
        var middle = target.Parent.ToLocal(page.BoardRoot.WorldPosition);
        // Positions relative to the middle of the board.
        var start = block.Position - middle;
        var end = target.Position - middle;
        var startScale = block.Scale.X;
        var contraction = GetContraction(page, Math.Max(start.Length, end.Length));
        return block.TweenValue(0, 1, Duration, progress =>
        {
            // The circle shrinks until the middle of the animation, and then grows again.
            var radiusFactor = 1 - contraction * MathF.Sin(MathF.PI * progress);
            var positionOnCircle = Rotate(Vec2.Lerp(start, end, progress), MathF.Tau * progress);
            block.Position = middle + positionOnCircle * radiusFactor;
            block.Scale = Vec2.One * float.Lerp(startScale, target.Scale, progress);
        }).Ease(Ease.QuadInOut);
    }

    /// <summary>Returns how much the circle of a moving tile shrinks. Large circles shrink more, so that the tile stays on the screen.</summary>
    private static float GetContraction(UITileGameMain2 page, float radius)
    {
        var maxVisibleRadius = page.Node.RealSize.X / 2 - page.Rule.BlockSize.X;
        return Math.Clamp(1.5f * (1 - maxVisibleRadius / radius), 0.3f, 1);
    }

    private static Vec2 Rotate(Vec2 vector, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return (vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }
}

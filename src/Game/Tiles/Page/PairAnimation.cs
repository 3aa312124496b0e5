namespace Quillet.Game.Tiles;

/// <summary>Removes a pair of equal tiles: they first move apart, and then together until they disappear.</summary>
internal static class PairAnimation
{
    private const float MoveApartDuration = 0.35f, MoveTogetherDuration = 0.2f;

    public static IEnumerator<Wait> Play(UITileGameMain2 page, BaseBlock first, BaseBlock second)
    {
        Raise(page, first);
        Raise(page, second);
        var middle = (first.Position + second.Position) / 2;
        var scale = first.Scale.X;
        // The two tiles move by the same distance in opposite directions.
        var offset = new Vec2(page.Rule.BlockSize.X * scale, 0) * (MovesLeft(first, second) ? -1 : 1);
        var firstTarget = ClampToScreen(page, (first.Position.X + offset.X, middle.Y), first);
        var secondTarget = ClampToScreen(page, (second.Position.X - offset.X, middle.Y), second);
        first.GlideTo(firstTarget, scale, MoveApartDuration).Ease(Ease.CubicOut);
        second.GlideTo(secondTarget, scale, MoveApartDuration).Ease(Ease.CubicOut);
        yield return Wait.Seconds(MoveApartDuration);
        first.GlideTo(middle + offset / 2, scale, MoveTogetherDuration).Ease(Ease.CubicIn);
        second.GlideTo(middle - offset / 2, scale, MoveTogetherDuration).Ease(Ease.CubicIn);
        yield return Wait.Seconds(MoveTogetherDuration);
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        page.RemoveBlock(first);
        page.RemoveBlock(second);
    }

    /// <summary>Highlights a tile, moves it in front of all others, and ignores taps on it.</summary>
    private static void Raise(UITileGameMain2 page, BaseBlock block)
    {
        block.IsHighlighted = true;
        block.SetParent(page.BoardRoot, keepWorldPosition: true);
        block.Touchable = false;
    }

    /// <summary>Returns whether the first tile moves to the left, and the second one to the right.</summary>
    private static bool MovesLeft(BaseBlock first, BaseBlock second)
    {
        // If one tile is above the other, the upper one moves to the left.
        var isInSameColumn = Math.Abs(first.Position.X - second.Position.X) < 1;
        return first.Position.X < second.Position.X || (isInSameColumn && first.Position.Y > second.Position.Y);
    }

    /// <summary>Moves a position sideways if a tile there would leave the screen.</summary>
    private static Vec2 ClampToScreen(UITileGameMain2 page, Vec2 position, BaseBlock block)
    {
        var maxX = page.Node.RealSize.X / 2 - page.Rule.BlockSize.X * block.Scale.Y / 2;
        return (Math.Clamp(position.X, -maxX, maxX), position.Y);
    }
}

namespace Quillet.Game.Tiles;

// The animations of the tiles.
public sealed partial class UITileGameMain2
{
    /// <summary>The scale of tiles that a magnet pulls together, compared with their normal one.</summary>
    private const float PullScale = 1.1f;
    private const float PullDuration = 0.4f, ReturnDuration = 0.5f, AimFadeDuration = 0.2f, GlowDuration = 0.6f, WhirlDuration = 1.2f;
    /// <summary>Duration of the tiles' way to the middle of the board, and of the way back.</summary>
    private const float GatherDuration = 0.4f;

    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Lifetime = (0.35f, 0.7f), Speed = (160, 420), ParticleSize = (24, 54), Drag = 2, Spin = (-200, 200), UsesWorldSpace = true,
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0],
    };

    /// <summary>Creates the display of a tile. The caller adds it to a parent.</summary>
    public BaseBlock CreateBlock(Tile tile) => Blocks[tile] = new(tile, rule.BlockSize, rule.BlockTap) { CanTap = rule.CanTap };

    /// <summary>Updates the shades of all tiles, which show what the player can take.</summary>
    /// <param name="atOnce">Whether the change isn't animated.</param>
    public void SetBlockMask(bool atOnce = false)
    {
        foreach (var (tile, block) in Blocks)
            if (atOnce) block.SetShade(rule.GetShade(tile));
            else block.ShadeTo(rule.GetShade(tile));
    }

    /// <summary>Removes a tile with an animation.</summary>
    public void RemoveBlock(BaseBlock block)
    {
        Blocks.Remove(block.Tile);
        sparks.WorldPosition = block.WorldPosition;
        sparks.Burst(7);
        block.Vanish();
    }

    /// <summary>Moves a tile from wherever it is to its place on the board.</summary>
    public void ReturnToBoard(BaseBlock block, float seconds = ReturnDuration)
    {
        moveRoot.RemoveBlock(block);
        var (layer, position, scale) = GetBoardPlacement(block.Tile);
        if (block.Parent != layer) block.SetParent(layer, keepWorldPosition: true);
        if (block.Destination != position) block.GlideTo(position, scale, seconds);
    }

    /// <summary>Draws a tile above all others on the board, and ignores taps on it.</summary>
    public void RaiseBlock(BaseBlock block)
    {
        block.SetParent(board, keepWorldPosition: true);
        block.Touchable = false;
    }

    /// <summary>Limits a position horizontally, so that the whole tile stays on the screen.</summary>
    public Vec2 ClampToScreen(Vec2 place, BaseBlock block)
    {
        var maxX = Node.RealSize.X / 2 - rule.BlockSize.X * block.Scale.Y / 2;
        return (Math.Clamp(place.X, -maxX, maxX), place.Y);
    }

    /// <summary>Lets a tile glow briefly.</summary>
    public void Glow(BaseBlock block)
    {
        var glow = block.Add(new Panel { Picture = "ui/glow", Size = block.Size * 1.9f, Color = "#ffe98a", Alpha = 0.9f });
        glow.FadeTo(0, GlowDuration).Then(glow.Destroy);
    }

    /// <summary>Moves all tiles to the middle of the board, and then to their places. Used when their faces have changed.</summary>
    public IEnumerator<Wait> GatherAndReturn()
    {
        using var pointerLock = LockPointer();
        foreach (var block in Blocks.Values) block.GlideTo(Vec2.Zero, block.Scale.Y, GatherDuration).Ease(Ease.CubicIn);
        yield return Wait.Seconds(GatherDuration);
        foreach (var (tile, block) in Blocks)
            if (tile.Place is { } place) block.GlideTo(blockLayout.GetPosition(place), blockLayout.blockScaleInBoard, GatherDuration).Ease(Ease.CubicOut);
        yield return Wait.Seconds(GatherDuration);
    }

    /// <summary>Starts or ends the mode in which the player chooses a tile for a prop. Everything except the tiles is dark then.</summary>
    public void SetAimMode(bool on)
    {
        go_mask.FadeTo(on ? 0.6f : 0, AimFadeDuration);
        aimText.FadeTo(on ? 1 : 0, AimFadeDuration);
        levelText.FadeTo(on ? 0 : 1, AimFadeDuration);
        foreach (var prop in rule.Props) prop.IsAiming = on && prop.Aim is not null;
    }

    /// <summary>Moves two or three tiles next to the first of them, removes them, and then calls <paramref name="done"/>.</summary>
    /// <param name="seconds">The time until the tiles are removed.</param>
    public void PullTogether(BaseBlock[] blocks, float seconds, Action done)
    {
        if (blocks.Length == 0)
        {
            done();
            return;
        }
        foreach (var block in blocks)
        {
            block.SetParent(moveRoot.Parent, keepWorldPosition: true);
            block.ShadeTo(0);
            block.Touchable = false;
        }
        var target = blocks[0].Position;
        var scale = blocks[0].Scale.X * PullScale;
        var width = rule.BlockSize.X * scale;
        // Near an edge of the screen all tiles move inwards, so that none of them leaves it.
        var maxX = (Node.RealSize.X - width) / 2;
        var centerX = Math.Clamp(target.X, blocks.Length > 2 ? width - maxX : -maxX, maxX - width);
        foreach (var (index, block) in blocks.Index())
        {
            // The second tile goes to the right of the first one, the third to the left.
            var offset = index == 2 ? -width : index * width;
            block.GlideTo((centerX + offset, target.Y), scale, PullDuration);
        }
        this.After(seconds, () =>
        {
            Sound.instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
            foreach (var block in blocks) RemoveBlock(block);
            done();
        });
    }

    /// <summary>Returns the parent, the position and the scale that a tile on the board should have.</summary>
    public (Node Layer, Vec2 Place, float Scale) GetBoardPlacement(Tile tile) =>
        (blockLayout.GetLayer(tile.Place!), blockLayout.GetPosition(tile.Place!), blockLayout.blockScaleInBoard);

    /// <summary>Moves tiles once around the middle of the board to their new places.</summary>
    /// <param name="getHome">Returns the parent, the position and the scale that a tile should have at the end.</param>
    public IEnumerator<Wait> MoveInCircle(IReadOnlyCollection<BaseBlock> blocks, Func<Tile, (Node Layer, Vec2 Place, float Scale)> getHome)
    {
        using var pointerLock = LockPointer();
        foreach (var block in blocks)
        {
            var (layer, position, scale) = getHome(block.Tile);
            block.SetParent(layer, keepWorldPosition: true);
            var middle = layer.ToLocal(board.WorldPosition);
            // Relative to the middle of the board.
            var start = block.Position - middle;
            var end = position - middle;
            var startScale = block.Scale.X;
            var contraction = GetContraction(Math.Max(start.Length, end.Length));
            block.TweenValue(0, 1, WhirlDuration, progress =>
            {
                var radiusFactor = 1 - contraction * MathF.Sin(MathF.PI * progress);
                block.Position = middle + Rotate(Vec2.Lerp(start, end, progress), MathF.Tau * progress) * radiusFactor;
                block.Scale = Vec2.One * float.Lerp(startScale, scale, progress);
            }).Ease(Ease.QuadInOut).Then(() =>
            {
                // Ask again, because the window may have been resized meanwhile.
                var (_, finalPosition, finalScale) = getHome(block.Tile);
                block.PutAt(finalPosition, finalScale);
            });
        }
        yield return Wait.Seconds(WhirlDuration);
    }

    /// <summary>
    /// Returns by which share the radius of a circling tile shrinks on its way. It is larger for tiles far from the middle, so that they
    /// don't leave the screen.
    /// </summary>
    private float GetContraction(float radius) => Math.Clamp(1.5f * (1 - (Node.RealSize.X / 2 - rule.BlockSize.X) / radius), 0.3f, 1);

    private static Vec2 Rotate(Vec2 vector, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return (vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }
}

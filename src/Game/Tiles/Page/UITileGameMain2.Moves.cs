namespace Quillet.Game.Tiles;

/// <summary>The parent, the position and the scale that a tile should have.</summary>
public readonly record struct BlockPlacement(Node Parent, Vec2 Position, float Scale);

// Animates the tiles: within the board, to the tray, and until they disappear.
public sealed partial class UITileGameMain2
{
    /// <summary>The scale of tiles that a magnet pulls together, compared with their normal one.</summary>
    private const float PullScale = 1.1f;

    private const float PullDuration = 0.4f, ReturnDuration = 0.5f, AimFadeDuration = 0.2f, GlowDuration = 0.6f, CircleDuration = 1.2f;

    /// <summary>How long the tiles move to the middle of the board, and how long they move back.</summary>
    private const float GatherDuration = 0.4f;

    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Lifetime = (0.35f, 0.7f), Speed = (160, 420), ParticleSize = (24, 54), Drag = 2, Spin = (-200, 200), UsesWorldSpace = true,
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0],
    };

    /// <summary>Creates the display of a tile. The caller adds it to a parent.</summary>
    public BaseBlock CreateBlock(Tile tile)
    {
        var block = new BaseBlock(tile, Rule.BlockSize, Rule.BlockTap) { CanTap = Rule.CanTap };
        Blocks[tile] = block;
        return block;
    }

    /// <summary>Updates the shades of all tiles, which show what the player can take.</summary>
    public void SetBlockMask(bool isAnimated = true)
    {
        foreach (var (tile, block) in Blocks)
        {
            if (isAnimated) block.ShadeTo(Rule.GetShade(tile));
            else block.SetShade(Rule.GetShade(tile));
        }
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
        var (parent, position, scale) = GetBoardPlacement(block.Tile);
        if (block.Parent != parent) block.SetParent(parent, keepWorldPosition: true);
        if (block.Destination != position) block.GlideTo(position, scale, seconds);
    }

    /// <summary>Draws a tile above all others on the board, and ignores taps on it.</summary>
    public void RaiseBlock(BaseBlock block)
    {
        block.SetParent(boardRoot, keepWorldPosition: true);
        block.Touchable = false;
    }

    /// <summary>Limits a position horizontally, so that the whole tile stays on the screen.</summary>
    public Vec2 ClampToScreen(Vec2 position, BaseBlock block)
    {
        var maxX = Node.RealSize.X / 2 - Rule.BlockSize.X * block.Scale.Y / 2;
        return (Math.Clamp(position.X, -maxX, maxX), position.Y);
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
        {
            if (tile.Place is not { } place) continue;
            block.GlideTo(blockLayout.GetPosition(place), blockLayout.blockScaleInBoard, GatherDuration).Ease(Ease.CubicOut);
        }
        yield return Wait.Seconds(GatherDuration);
    }

    /// <summary>
    /// Starts or ends the mode in which the player chooses a tile for a helper such as the magnet. Everything except the tiles is dark then.
    /// </summary>
    public void SetAimMode(bool isActive)
    {
        dimmer.FadeTo(isActive ? 0.6f : 0, AimFadeDuration);
        aimText.FadeTo(isActive ? 1 : 0, AimFadeDuration);
        levelText.FadeTo(isActive ? 0 : 1, AimFadeDuration);
        foreach (var prop in Rule.Props) prop.IsAiming = isActive && prop.Aim is not null;
    }

    /// <summary>Moves two or three tiles next to the first of them, and removes them.</summary>
    /// <param name="removalDelay">Seconds until the tiles are removed.</param>
    /// <param name="onCompleted">Called when the tiles have been removed, or at once if there are none.</param>
    public void PullTogether(BaseBlock[] blocks, float removalDelay, Action onCompleted)
    {
        if (blocks.Length == 0)
        {
            onCompleted();
            return;
        }
        foreach (var block in blocks)
        {
            block.SetParent(moveRoot.Parent, keepWorldPosition: true);
            block.ShadeTo(0);
            block.Touchable = false;
        }
        GlideIntoRow(blocks);
        this.After(removalDelay, () =>
        {
            Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
            foreach (var block in blocks) RemoveBlock(block);
            onCompleted();
        });
    }

    /// <summary>Moves the second tile to the right side of the first one, and the third, if there is one, to its left side.</summary>
    private void GlideIntoRow(BaseBlock[] blocks)
    {
        var target = blocks[0].Position;
        var scale = blocks[0].Scale.X * PullScale;
        var width = Rule.BlockSize.X * scale;
        float[] offsets = [0, width, -width];

        // Near an edge of the screen all tiles move inwards, so that none of them leaves it.
        var maxX = (Node.RealSize.X - width) / 2;
        var hasTileAtLeft = blocks.Length > 2;
        var minFirstX = hasTileAtLeft ? width - maxX : -maxX;
        var maxFirstX = maxX - width;
        var firstX = Math.Clamp(target.X, minFirstX, maxFirstX);
        foreach (var (block, offset) in blocks.Zip(offsets)) block.GlideTo((firstX + offset, target.Y), scale, PullDuration);
    }

    /// <summary>Returns the placement of a tile that lies on the board.</summary>
    public BlockPlacement GetBoardPlacement(Tile tile) =>
        new(blockLayout.GetFloorNode(tile.Place!), blockLayout.GetPosition(tile.Place!), blockLayout.blockScaleInBoard);

    /// <summary>Moves tiles once around the middle of the board to their new places.</summary>
    /// <param name="getPlacement">Returns the placement that a tile should have at the end.</param>
    public IEnumerator<Wait> MoveInCircle(IReadOnlyCollection<BaseBlock> blocks, Func<Tile, BlockPlacement> getPlacement)
    {
        using var pointerLock = LockPointer();
        foreach (var block in blocks)
        {
            MoveInCircle(block, getPlacement(block.Tile)).Then(() =>
            {
                // Get the placement again, because the window may have been resized during the animation.
                var (_, position, scale) = getPlacement(block.Tile);
                block.PutAt(position, scale);
            });
        }
        yield return Wait.Seconds(CircleDuration);
    }

    private Tween MoveInCircle(BaseBlock block, BlockPlacement target)
    {
        block.SetParent(target.Parent, keepWorldPosition: true);
        var middle = target.Parent.ToLocal(boardRoot.WorldPosition);
        // Relative to the middle of the board.
        var start = block.Position - middle;
        var end = target.Position - middle;
        var startScale = block.Scale.X;
        var contraction = GetContraction(Math.Max(start.Length, end.Length));
        return block.TweenValue(0, 1, CircleDuration, progress =>
        {
            // The circle is smallest halfway.
            var radiusFactor = 1 - contraction * MathF.Sin(MathF.PI * progress);
            var positionOnCircle = Rotate(Vec2.Lerp(start, end, progress), MathF.Tau * progress);
            block.Position = middle + positionOnCircle * radiusFactor;
            block.Scale = Vec2.One * float.Lerp(startScale, target.Scale, progress);
        }).Ease(Ease.QuadInOut);
    }

    /// <summary>
    /// Returns by which share the radius of a circling tile shrinks on its way. It is larger for tiles far from the middle, so that they
    /// don't leave the screen.
    /// </summary>
    private float GetContraction(float radius)
    {
        var maxVisibleRadius = Node.RealSize.X / 2 - Rule.BlockSize.X;
        return Math.Clamp(1.5f * (1 - maxVisibleRadius / radius), 0.3f, 1);
    }

    private static Vec2 Rotate(Vec2 vector, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return (vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }
}

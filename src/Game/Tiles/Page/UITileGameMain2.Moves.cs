namespace Quillet.Game.Tiles;

/// <summary>Where a tile belongs on the page.</summary>
public readonly record struct BlockPlacement(Node Parent, Vec2 Position, float Scale);

// Animates tiles that move or disappear.
public sealed partial class UITileGameMain2
{
    /// <summary>The scale of tiles that a magnet pulls together. 1 is their normal scale.</summary>
    private const float PullScale = 1.1f;

    private const float PullDuration = 0.4f, ReturnDuration = 0.5f, AimFadeDuration = 0.2f, GlowDuration = 0.6f, CircleDuration = 1.2f;

    /// <summary>The duration of the tiles' way to the middle of the board in seconds. The way back takes as long.</summary>
    private const float GatherDuration = 0.4f;

    private readonly Particles sparks = new("Sparks")
    {
        Picture = "ui/spark", Lifetime = (0.35f, 0.7f), Speed = (160, 420), ParticleSize = (24, 54), Drag = 2, Spin = (-200, 200), UsesWorldSpace = true,
        Tints = ["#ffffff", "#fff0a8", "#ffd4ec"], SizesOverLifetime = [0.4f, 1, 0],
    };

    /// <summary>Creates the display of a tile. The caller has to add it to the page.</summary>
    public BaseBlock CreateBlock(Tile tile)
    {
        var block = new BaseBlock(tile, Rule.BlockSize, Rule.BlockTap) { CanTap = Rule.CanTap };
        Blocks[tile] = block;
        return block;
    }

    /// <summary>Darkens the tiles that the player can't take, and brightens the others.</summary>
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

    /// <summary>Moves a tile back to its place on the board.</summary>
    public void ReturnToBoard(BaseBlock block, float seconds = ReturnDuration)
    {
        moveRoot.RemoveBlock(block);
        var (parent, position, scale) = GetBoardPlacement(block.Tile);
        if (block.Parent != parent) block.SetParent(parent, keepWorldPosition: true);
        if (block.Destination != position) block.GlideTo(position, scale, seconds);
    }

    /// <summary>Moves a tile in front of all others, and ignores taps on it.</summary>
    public void RaiseBlock(BaseBlock block)
    {
        block.SetParent(boardRoot, keepWorldPosition: true);
        block.Touchable = false;
    }

    /// <summary>Moves a position sideways if a tile there would leave the screen.</summary>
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

    /// <summary>Moves all tiles to the middle of the board and back again, after their faces have changed.</summary>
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

    /// <summary>Darkens everything except the tiles while the player chooses a tile, for example for the magnet.</summary>
    public void SetAimMode(bool isActive)
    {
        dimmer.FadeTo(isActive ? 0.6f : 0, AimFadeDuration);
        aimText.FadeTo(isActive ? 1 : 0, AimFadeDuration);
        levelText.FadeTo(isActive ? 0 : 1, AimFadeDuration);
        foreach (var prop in Rule.Props) prop.IsAiming = isActive && prop.Aim is not null;
    }

    /// <summary>Moves two or three equal tiles next to each other, and then removes them.</summary>
    /// <param name="removalDelay">The time until the tiles are removed, in seconds.</param>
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

    /// <summary>Moves two or three tiles into a row: the second one to the right of the first, and the third one to its left.</summary>
    private void GlideIntoRow(BaseBlock[] blocks)
    {
        var target = blocks[0].Position;
        var scale = blocks[0].Scale.X * PullScale;
        var width = Rule.BlockSize.X * scale;
        float[] offsets = [0, width, -width];

        // Keep the whole row on the screen.
        var maxX = (Node.RealSize.X - width) / 2;
        var hasTileAtLeft = blocks.Length > 2;
        var minFirstX = hasTileAtLeft ? width - maxX : -maxX;
        var maxFirstX = maxX - width;
        var firstX = Math.Clamp(target.X, minFirstX, maxFirstX);
        foreach (var (block, offset) in blocks.Zip(offsets)) block.GlideTo((firstX + offset, target.Y), scale, PullDuration);
    }

    /// <summary>Returns where a tile of the board belongs on the page.</summary>
    public BlockPlacement GetBoardPlacement(Tile tile) =>
        new(blockLayout.GetFloorNode(tile.Place!), blockLayout.GetPosition(tile.Place!), blockLayout.blockScaleInBoard);

    /// <summary>Moves tiles in a circle around the middle of the board, and then to new positions.</summary>
    /// <param name="getPlacement">Returns the new position of a tile.</param>
    public IEnumerator<Wait> MoveInCircle(IReadOnlyCollection<BaseBlock> blocks, Func<Tile, BlockPlacement> getPlacement)
    {
        using var pointerLock = LockPointer();
        foreach (var block in blocks)
        {
            MoveInCircle(block, getPlacement(block.Tile)).Then(() =>
            {
                // Ask for the position again: it changes if the window is resized during the animation.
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
        // Positions relative to the middle of the board.
        var start = block.Position - middle;
        var end = target.Position - middle;
        var startScale = block.Scale.X;
        var contraction = GetContraction(Math.Max(start.Length, end.Length));
        return block.TweenValue(0, 1, CircleDuration, progress =>
        {
            // The circle shrinks until the middle of the animation, and then grows again.
            var radiusFactor = 1 - contraction * MathF.Sin(MathF.PI * progress);
            var positionOnCircle = Rotate(Vec2.Lerp(start, end, progress), MathF.Tau * progress);
            block.Position = middle + positionOnCircle * radiusFactor;
            block.Scale = Vec2.One * float.Lerp(startScale, target.Scale, progress);
        }).Ease(Ease.QuadInOut);
    }

    /// <summary>Returns how much the circle of a moving tile shrinks. Large circles shrink more, so that the tile stays on the screen.</summary>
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

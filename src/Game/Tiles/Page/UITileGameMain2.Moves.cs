namespace Quillet.Game.Tiles;

// Animates tiles that move or disappear.
public sealed partial class UITileGameMain2
{
    private const float ReturnDuration = 0.5f, AimFadeDuration = 0.2f, GlowDuration = 0.6f;

    /// <summary>How long the tiles move to the middle of the board, in seconds. The way back takes as long.</summary>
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

    /// <summary>Returns where a tile of the board belongs on the page.</summary>
    public BlockPlacement GetBoardPlacement(Tile tile) =>
        new(boardView.GetFloorNode(tile.Place!), boardView.GetPosition(tile.Place!), boardView.blockScaleInBoard);

    /// <summary>Darkens the tiles that the player can't take, and brightens the others.</summary>
    public void SetBlockMask(bool isAnimated = true)
    {
        foreach (var (tile, block) in Blocks)
        {
            if (isAnimated) block.ShadeTo(Rule.GetShade(tile));
            else block.SetShade(Rule.GetShade(tile));
        }
    }

    /// <summary>Darkens everything except the tiles while the player chooses a tile, for example for the magnet.</summary>
    public void SetAimMode(bool isActive)
    {
        dimmer.FadeTo(isActive ? 0.6f : 0, AimFadeDuration);
        aimText.FadeTo(isActive ? 1 : 0, AimFadeDuration);
        levelText.FadeTo(isActive ? 0 : 1, AimFadeDuration);
        foreach (var prop in Rule.Props) prop.IsAiming = isActive && prop.Aim is not null;
    }

    /// <summary>Lets a tile glow briefly.</summary>
    public void Glow(BaseBlock block)
    {
        var glow = block.Add(new Panel { Picture = "ui/glow", Size = block.Size * 1.9f, Color = "#ffe98a", Alpha = 0.9f });
        glow.FadeTo(0, GlowDuration).Then(glow.Destroy);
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

    /// <summary>Moves all tiles to the middle of the board and back again, after their faces have changed.</summary>
    public IEnumerator<Wait> GatherAndReturn()
    {
        using var pointerLock = LockPointer();
        foreach (var block in Blocks.Values) block.GlideTo(Vec2.Zero, block.Scale.Y, GatherDuration).Ease(Ease.CubicIn);
        yield return Wait.Seconds(GatherDuration);
        foreach (var (tile, block) in Blocks)
        {
            if (tile.Place is not { } place) continue;
            block.GlideTo(boardView.GetPosition(place), boardView.blockScaleInBoard, GatherDuration).Ease(Ease.CubicOut);
        }
        yield return Wait.Seconds(GatherDuration);
    }
}

namespace Quillet.Game.Tiles;

/// <summary>
/// The magnet, a helper that removes equal tiles. The player first chooses one tile, and the rules of the game choose the others. The magnet then pulls
/// them together.
/// </summary>
public sealed class Magnet(UITileGameMain2 page)
{
    /// <summary>The scale of the tiles that the magnet pulls together. 1 is their normal scale.</summary>
    private const float PullScale = 1.1f;

    private const float PullDuration = 0.4f;

    /// <summary>The time until the tiles disappear, in seconds.</summary>
    private const float RemovalDelay = 0.65f;

    /// <summary>Whether the player is choosing a tile for the magnet.</summary>
    public bool IsAiming { get; private set; }

    /// <summary>Whether the magnet is pulling tiles together.</summary>
    public bool IsPulling { get; private set; }

    public bool IsInUse => IsAiming || IsPulling;

    /// <summary>Starts or ends the mode in which the player chooses a tile.</summary>
    public void SetAiming(bool isAiming)
    {
        IsAiming = isAiming;
        page.SetAimMode(isAiming);
    }

    /// <summary>Moves two or three equal tiles next to each other, and then removes them. Does nothing if there are none.</summary>
    public void Pull(BaseBlock[] blocks)
    {
        if (blocks.Length == 0) return;
        IsPulling = true;
        foreach (var block in blocks)
        {
            block.SetParent(page.moveRoot.Parent, keepWorldPosition: true);
            block.ShadeTo(0);
            block.Touchable = false;
        }
        GlideIntoRow(blocks);
        page.After(RemovalDelay, () => Remove(blocks));
    }

    private void Remove(BaseBlock[] blocks)
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Brick_eliminate, 1);
        foreach (var block in blocks) page.RemoveBlock(block);
        IsPulling = false;
    }

    /// <summary>Moves two or three tiles into a row: the second one to the right of the first, and the third one to its left.</summary>
    private void GlideIntoRow(BaseBlock[] blocks)
    {
        var target = blocks[0].Position;
        var scale = blocks[0].Scale.X * PullScale;
        var width = page.Rule.BlockSize.X * scale;
        float[] offsets = [0, width, -width];

        // Keep the whole row on the screen.
        var maxX = (page.Node.RealSize.X - width) / 2;
        var hasTileAtLeft = blocks.Length > 2;
        var minFirstX = hasTileAtLeft ? width - maxX : -maxX;
        var maxFirstX = maxX - width;
        var firstX = Math.Clamp(target.X, minFirstX, maxFirstX);
        foreach (var (block, offset) in blocks.Zip(offsets)) block.GlideTo((firstX + offset, target.Y), scale, PullDuration);
    }
}

namespace Quillet.Game.Tiles;

/// <summary>
/// Displays the tray, in which the player collects tiles. Three equal tiles stay visible until their animation has ended, so the tray can briefly
/// contain more tiles than the rules allow.
/// </summary>
public sealed class MoveRoot : Node
{
    /// <summary>The distance between two tiles in the tray.</summary>
    private const float SlotSpacing = 148;

    private const float SlotY = 6, SlideDuration = 0.12f;

    /// <summary>The other tiles make room for a new one when it has completed this share of its flight.</summary>
    private const float MakeRoomShare = 0.4f;

    /// <summary>The tiles in the tray, from left to right.</summary>
    private readonly List<BaseBlock> blocks = [];

    private readonly Node blockRoot = new("Tiles");

    public MoveRoot() : base("Tray")
    {
        Add(new Panel("Frame") { Picture = "tiles/tray", Size = (1080, 234), Y = -9 });
        Add(blockRoot);
    }

    /// <summary>Whether no tile in the tray is moving.</summary>
    public bool IsAtRest => blocks.TrueForAll(static block => !block.IsFlying);

    /// <summary>
    /// Lets a tile fly into the tray. It lands next to equal tiles, unless there are already three of them, which are about to disappear.
    /// </summary>
    public void AddWithFlight(BaseBlock block)
    {
        var lastEqual = blocks.FindLastIndex(other => other.Tile.Face == block.Tile.Face);
        var equalCount = blocks.Count(other => other.Tile.Face == block.Tile.Face);
        var joinsEqualTiles = equalCount % TrayBoard.MatchSize > 0;
        blocks.Insert(joinsEqualTiles ? lastEqual + 1 : blocks.Count, block);
        block.SetParent(blockRoot, keepWorldPosition: true);
        block.ShadeTo(0);
        var flightDuration = block.MoveToSelectArea(GetSlotPosition(block));
        ArrangeBlocks(flightDuration * MakeRoomShare);
    }

    /// <summary>Adds a tile to the tray without an animation.</summary>
    public void AddImmediately(BaseBlock block)
    {
        blocks.Add(block);
        blockRoot.Add(block);
        block.Position = GetSlotPosition(block);
        block.Scale = (BaseBlock.selectScale, BaseBlock.selectScale);
    }

    public void RemoveBlock(BaseBlock block) => blocks.Remove(block);
    public void Clear() => blocks.Clear();

    /// <summary>Moves all tiles in the tray to their positions.</summary>
    /// <param name="delay">The delay in seconds. Tiles that are still flying into the tray change their direction at once.</param>
    public void ArrangeBlocks(float delay = 0)
    {
        foreach (var block in blocks)
            if (block.IsFlying) block.MoveToSelectArea(GetSlotPosition(block));
        if (delay <= 0) SlideToSlots();
        else this.After(delay, SlideToSlots);
    }

    private void SlideToSlots()
    {
        foreach (var block in blocks)
        {
            var position = GetSlotPosition(block);
            if (block.Destination != position) block.GlideTo(position, BaseBlock.selectScale, SlideDuration);
        }
    }

    private Vec2 GetSlotPosition(BaseBlock block)
    {
        // If the tray briefly contains too many tiles, the last ones lie on top of each other.
        var slot = Math.Min(blocks.IndexOf(block), TrayBoard.SlotCount - 1);
        return ((slot - TrayBoard.SlotCount / 2) * SlotSpacing, SlotY);
    }
}

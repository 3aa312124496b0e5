namespace Quillet.Game.Tiles;

/// <summary>
/// Displays the tray. Tiles that have cleared each other by the rules stay here until their animation ends, so this can contain more tiles
/// than the tray of <see cref="NormalGame"/>.
/// </summary>
public sealed class MoveRoot : Node
{
    /// <summary>The distance between two slots.</summary>
    private const float SlotSpacing = 148;

    private const float SlotY = 6, SlideDuration = 0.12f;

    /// <summary>The other tiles make room when a new one has completed this share of its flight.</summary>
    private const float MakeRoomShare = 0.4f;

    /// <summary>The tiles in the tray, from left to right.</summary>
    private readonly List<BaseBlock> blocks = [];

    private readonly Node blockRoot = new("Tiles");

    public MoveRoot() : base("Tray")
    {
        Add(new Panel("Frame") { Picture = "tiles/tray", Size = (1080, 234), Y = -9 });
        Add(blockRoot);
    }

    /// <summary>Whether no tile is moving.</summary>
    public bool IsAtRest => blocks.TrueForAll(static block => !block.IsFlying);

    /// <summary>Lets a tile fly into the tray. It lands beside equal tiles, unless these are a complete match that is about to disappear.</summary>
    public void AddWithFlight(BaseBlock block)
    {
        var lastEqual = blocks.FindLastIndex(other => other.Tile.Face == block.Tile.Face);
        var equalCount = blocks.Count(other => other.Tile.Face == block.Tile.Face);
        var joinsEqualTiles = equalCount % NormalGame.MatchSize > 0;
        blocks.Insert(joinsEqualTiles ? lastEqual + 1 : blocks.Count, block);
        block.SetParent(blockRoot, keepWorldPosition: true);
        block.ShadeTo(0);
        var flightDuration = block.MoveToSelectArea(GetSlotPosition(block));
        ArrangeBlocks(flightDuration * MakeRoomShare);
    }

    /// <summary>Adds a tile without animation.</summary>
    public void AddImmediately(BaseBlock block)
    {
        blocks.Add(block);
        blockRoot.Add(block);
        block.Position = GetSlotPosition(block);
        block.Scale = (BaseBlock.selectScale, BaseBlock.selectScale);
    }

    public void RemoveBlock(BaseBlock block) => blocks.Remove(block);
    public void Clear() => blocks.Clear();

    /// <summary>Moves all tiles to their slots.</summary>
    /// <param name="delay">Seconds until tiles that are at rest begin to move. Flying tiles change their direction at once.</param>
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
        // Tiles beyond the last slot lie on top of it until a match has disappeared.
        var slot = Math.Min(blocks.IndexOf(block), NormalGame.SlotCount - 1);
        return ((slot - NormalGame.SlotCount / 2) * SlotSpacing, SlotY);
    }
}

namespace Quillet.Game.Tiles;

/// <summary>
/// Displays the tray. Tiles that have cleared each other by the rules stay here until their animation ends, so this can contain more tiles
/// than the tray of <see cref="NormalGame"/>.
/// </summary>
public sealed class MoveRoot : Node
{
    /// <summary>The distance between two slots.</summary>
    private const float SlotSpacing = 148;
    private const float selectedPosY = 6, SlideDuration = 0.12f;
    /// <summary>The other tiles make room when a new one has completed this share of its flight.</summary>
    private const float delayMoveSelectedTime = 0.4f;

    private readonly List<BaseBlock> animationBlocks = [];
    private readonly Node tiles = new("Tiles");

    public MoveRoot() : base("Tray")
    {
        Add(new Panel("Frame") { Picture = "tiles/tray", Size = (1080, 234), Y = -9 });
        Add(tiles);
    }

    /// <summary>Whether no tile is moving.</summary>
    public bool IsAtRest => animationBlocks.TrueForAll(static block => !block.IsFlying);

    /// <summary>Lets a tile fly into the tray. It lands beside equal tiles, unless these are a complete match that is about to disappear.</summary>
    public void AddWithFlight(BaseBlock block)
    {
        var lastEqual = -1;
        var equalCount = 0;
        for (var i = 0; i < animationBlocks.Count; i++)
        {
            if (animationBlocks[i].Tile.Face != block.Tile.Face) continue;
            equalCount++;
            lastEqual = equalCount % NormalGame.MatchSize == 0 ? -1 : i;
        }
        animationBlocks.Insert(lastEqual < 0 ? animationBlocks.Count : lastEqual + 1, block);
        block.SetParent(tiles, keepWorldPosition: true);
        block.ShadeTo(0);
        var seconds = block.MoveToSelectArea(GetSlotPosition(block));
        ArrangeBlocks(seconds * delayMoveSelectedTime);
    }

    /// <summary>Adds a tile without animation.</summary>
    public void AddImmediately(BaseBlock block)
    {
        animationBlocks.Add(block);
        tiles.Add(block);
        block.Position = GetSlotPosition(block);
        block.Scale = (BaseBlock.selectScale, BaseBlock.selectScale);
    }

    public void RemoveBlock(BaseBlock block) => animationBlocks.Remove(block);
    public void Clear() => animationBlocks.Clear();

    /// <summary>Moves all tiles to their slots.</summary>
    /// <param name="after">Seconds until tiles that are at rest begin to move. Flying tiles change their direction at once.</param>
    public void ArrangeBlocks(float after = 0)
    {
        foreach (var block in animationBlocks)
            if (block.IsFlying) block.MoveToSelectArea(GetSlotPosition(block));
        if (after <= 0) SlideToSlots();
        else this.After(after, SlideToSlots);
    }

    private void SlideToSlots()
    {
        foreach (var block in animationBlocks)
            if (block.Destination != GetSlotPosition(block)) block.GlideTo(GetSlotPosition(block), BaseBlock.selectScale, SlideDuration);
    }

    private Vec2 GetSlotPosition(BaseBlock block)
    {
        var slot = Math.Min(animationBlocks.IndexOf(block), NormalGame.SlotCount - 1);
        return ((slot - NormalGame.SlotCount / 2) * SlotSpacing, selectedPosY);
    }
}

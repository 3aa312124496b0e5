namespace Quillet.Game.Tiles;

/// <summary>
/// The tray as it is seen. Tiles that are gone by the rules still land and shrink in it, so it can hold more than the rules count.
/// </summary>
public sealed class MoveRoot : Node
{
    private const float Pitch = 148, selectedPosY = 6, SlideTime = 0.12f;
    /// <summary>The others make room when a tile has flown so much of its way.</summary>
    private const float delayMoveSelectedTime = 0.4f;

    private readonly List<BaseBlock> animationBlocks = [];
    private readonly Node tiles = new("Tiles");

    public MoveRoot() : base("Tray")
    {
        Add(new Panel("Frame") { Picture = "tiles/tray", Size = (1080, 234), Y = -9 });
        Add(tiles);
    }

    /// <summary>Whether nothing flies or slides any more.</summary>
    public bool IsAtRest => animationBlocks.TrueForAll(static block => !block.IsFlying);

    /// <summary>A tile flies in, and lands beside its equals unless those are a three that is about to go.</summary>
    public void AddWithFlight(BaseBlock block)
    {
        var (place, equals) = (-1, 0);
        for (var i = 0; i < animationBlocks.Count; i++)
        {
            if (animationBlocks[i].Tile.Card != block.Tile.Card) continue;
            place = ++equals % NormalGame.MatchSize == 0 ? -1 : i;
        }
        animationBlocks.Insert(place < 0 ? animationBlocks.Count : place + 1, block);
        block.SetParent(tiles, keepPlace: true);
        block.ShadeTo(0);
        var seconds = block.MoveToSelectArea(SlotOf(block));
        Refresh(seconds * delayMoveSelectedTime);
    }

    /// <summary>Puts a tile in without a flight.</summary>
    public void AddImmediately(BaseBlock block)
    {
        animationBlocks.Add(block);
        tiles.Add(block);
        (block.Position, block.Scale) = (SlotOf(block), (BaseBlock.selectScale, BaseBlock.selectScale));
    }

    public void RemoveBlock(BaseBlock block) => animationBlocks.Remove(block);
    public void Clear() => animationBlocks.Clear();

    /// <summary>Closes the gaps. Those in flight turn at once, those that lie slide.</summary>
    public void Refresh(float after = 0)
    {
        foreach (var block in animationBlocks)
            if (block.IsFlying) block.MoveToSelectArea(SlotOf(block));
        if (after <= 0) Slide();
        else this.After(after, Slide);
    }

    private void Slide()
    {
        foreach (var block in animationBlocks)
            if (block.Destination != SlotOf(block)) block.Glide(SlotOf(block), BaseBlock.selectScale, SlideTime);
    }

    private Vec2 SlotOf(BaseBlock block) => ((Math.Min(animationBlocks.IndexOf(block), NormalGame.SlotCount - 1) - 3) * Pitch, selectedPosY);
}

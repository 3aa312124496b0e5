namespace Quillet.Game.Tiles;

/// <summary>Shared functions for the tutorials of the games with tiles.</summary>
internal static class TileGuides
{
    /// <summary>Starts a tutorial in which the player taps the given tiles one by one.</summary>
    /// <param name="finalText">The text after the last tap.</param>
    public static void StartTapGuide(UITileGameMain2 page, IEnumerable<(BaseBlock Block, string Text)> steps, string finalText)
    {
        var guide = page.Node.Add(new UITileGameGuide());
        foreach (var (block, text) in steps) AddTapStep(guide, block, text);
        guide.AddFullScreenGuideStep(finalText);
        guide.StartGuide();
    }

    /// <summary>Adds a step in which the player has to tap a tile.</summary>
    public static void AddTapStep(UITileGameGuide guide, BaseBlock block, string text) => guide.AddGuideStep(new(text)
    {
        Target = block, MaskShape = BaseBlock.OutlinePicture, OnClickMaskAction = block.Press, IsNeedArrow = true, IsNeedAnimation = true,
    });
}

namespace Quillet.Game.Tiles;

/// <summary>Shared functions for the tutorials of the games with tiles.</summary>
internal static class TileGuides
{
    public const float SpotlightSize = 200;

    /// <summary>Starts a tutorial in which the player taps the given tiles one by one.</summary>
    /// <param name="finalText">The text after the last tap.</param>
    public static void StartTapGuide(UITileGameMain2 page, IEnumerable<(BaseBlock Block, string Text)> steps, string finalText)
    {
        var guide = page.Node.Add(new UITileGameGuide());
        foreach (var (block, text) in steps)
            guide.AddCircleGuideStep(text, block, SpotlightSize, block.Press, shape: BaseBlock.OutlinePicture);
        guide.AddFullScreenGuideStep(finalText);
        guide.StartGuide();
    }
}

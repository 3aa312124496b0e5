namespace Quillet.Game.Tiles;

/// <summary>The guides of the first levels. Each comes once.</summary>
internal static class TileGuides
{
    public const float SpotlightSize = 200;

    /// <summary>Lets the player tap these tiles one by one.</summary>
    public static void StartTapGuide(UITileGameMain2 page, IEnumerable<(BaseBlock Block, string Text)> steps, string end)
    {
        var guide = page.Node.Add(new UITileGameGuide());
        foreach (var (block, text) in steps) guide.AddCircleGuideStep(text, block, SpotlightSize, block.Press, shape: BaseBlock.OutlinePicture);
        guide.AddFullScreenGuideStep(end);
        guide.StartGuide();
    }
}

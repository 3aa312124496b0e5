namespace Quillet.Game.Tiles;

/// <summary>The guides of the first levels. Each comes once.</summary>
internal static class TileGuides
{
    public const float Light = 200;

    /// <summary>Lets the player tap these tiles one by one.</summary>
    public static void Tap(UITileGameMain2 page, IEnumerable<(BaseBlock Block, string Text)> steps, string end)
    {
        var guide = page.Node.Add(new UITileGameGuide());
        foreach (var (block, text) in steps) guide.AddCircleGuideStep(text, block, Light, block.Press, shape: BaseBlock.Outline);
        guide.AddFullScreenGuideStep(end);
        guide.StartGuide();
    }

    /// <summary>Gives two of each prop of the page, and says what they do.</summary>
    /// <param name="texts">Where they do something else than elsewhere.</param>
    public static void Give(UITileGameMain2 page, string start, string end, params IReadOnlyList<string> texts)
    {
        var props = page.rule.Props;
        TilePropManager.Instance.AddProp(string.Concat(props.Select(static prop => $"{prop.propIndex},2;")));
        var guide = page.Node.Add(new UITileGameGuide());
        guide.AddFullScreenGuideStep(start);
        foreach (var (i, prop) in props.Index()) guide.AddCircleGuideStep(texts.ElementAtOrDefault(i) ?? TileProp.Of(prop.propIndex)!.About, prop, Light + 40, isNeedBackgroundAction: true);
        guide.AddFullScreenGuideStep(end);
        guide.StartGuide();
    }
}

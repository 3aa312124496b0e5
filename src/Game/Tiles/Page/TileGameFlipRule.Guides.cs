namespace Quillet.Game.Tiles;

// The first level shows how it is played, the next one what helps. The clock stands meanwhile.
public sealed partial class TileGameFlipRule
{
    protected override void TryShowGuide()
    {
        if (Hub is { CanGuideFlipRules: true, CanGuideFlipProps: true }) ShowRules();
        else if (!Hub.CanGuideFlipRules && Hub.CanGuideFlipProps && Run.Level > Hub.BeginLevelId) ShowProps();
    }

    private void ShowRules()
    {
        var first = game.Tiles[0];
        var partner = game.Tiles.First(tile => tile != first && tile.Card == first.Card);
        Hub.CanGuideFlipRules = false;
        var guide = Page.Node.Add(new UITileGameGuide());
        guide.AddCircleGuideStep(LanguageManager.Get("95053"), Page.Blocks[first], TileGuides.SpotlightSize, Page.Blocks[first].Press, shape: BaseBlock.OutlinePicture);
        guide.AddCircleGuideStep(LanguageManager.Get("95054"), Page.Blocks[partner], TileGuides.SpotlightSize, Page.Blocks[partner].Press, shape: BaseBlock.OutlinePicture);
        guide.AddFullScreenGuideStep(LanguageManager.Get("95055"));
        guide.AddGuideStep(new(LanguageManager.Get("95056"))
        {
            Target = timerComponent, MaskSize = (1060, 240), MaskShape = "ui/box-40", IsNeedBackgroundAction = true,
        });
        guide.StartGuide();
    }

    private void ShowProps()
    {
        Hub.CanGuideFlipProps = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }
}

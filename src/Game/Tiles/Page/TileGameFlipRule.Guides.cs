namespace Quillet.Game.Tiles;

// The guides of the memory game: the first level explains the rules, the next one the props. While a guide is shown, the clock is stopped.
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
        var partner = game.Tiles.First(tile => tile != first && tile.Face == first.Face);
        Hub.CanGuideFlipRules = false;
        var guide = Page.Node.Add(new UITileGameGuide());
        AddTapStep("95053", first);
        AddTapStep("95054", partner);
        guide.AddFullScreenGuideStep(LanguageManager.Get("95055"));
        guide.AddGuideStep(new(LanguageManager.Get("95056"))
        {
            Target = timerDisplay, MaskSize = (1060, 240), MaskShape = "ui/box-40", IsNeedBackgroundAction = true,
        });
        guide.StartGuide();

        void AddTapStep(string textId, Tile tile)
        {
            var block = Page.Blocks[tile];
            guide.AddCircleGuideStep(LanguageManager.Get(textId), block, TileGuides.SpotlightSize, block.Press, shape: BaseBlock.OutlinePicture);
        }
    }

    private void ShowProps()
    {
        Hub.CanGuideFlipProps = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }
}

namespace Quillet.Game.Tiles;

// The tutorials of the memory game. The first level explains the rules, and the next one explains the helpers, such as the hint.
public sealed partial class TileGameFlipRule
{
    protected override void TryShowGuide()
    {
        if (Hub is { CanGuideFlipRules: true, CanGuideFlipProps: true }) ShowRules();
        else if (!Hub.CanGuideFlipRules && Hub.CanGuideFlipProps && LevelRun.Level > Hub.BeginLevelId) ShowProps();
    }

    private void ShowRules()
    {
        var first = game.Tiles[0];
        var partner = game.Tiles.First(tile => tile != first && tile.Face == first.Face);
        Hub.CanGuideFlipRules = false;
        var guide = Page.Node.Add(new UITileGameGuide());
        AddTapStep(TextId.TurnTileOver, first);
        AddTapStep(TextId.TapMatchingTile, partner);
        guide.AddFullScreenGuideStep(LanguageManager.Get(TextId.PairIsCleared));
        guide.AddGuideStep(new(LanguageManager.Get(TextId.WatchTheTime))
        {
            Target = timerDisplay, MaskSize = (1060, 240), MaskShape = "ui/box-40", IsNeedBackgroundAction = true,
        });
        guide.StartGuide();

        void AddTapStep(int textId, Tile tile)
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

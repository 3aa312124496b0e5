/*
 * Picks at most one tutorial once the opening shuffle has ended, based on two flags in Hub. Each
 * tutorial clears its own flag before it starts, so that it isn't chosen again.
 */
namespace Quillet.Game.Tiles;

// The tutorials of the memory game. The first level explains the rules, and the next one explains the helpers, such as the hint.
public sealed partial class TileGameFlipRule
{
    protected override void TryShowGuide()
    {
        // The rules come first: while their flag is set, the helpers aren't explained, even in a
        // later level.
        if (Hub is { CanGuideFlipRules: true, CanGuideFlipProps: true }) ShowRules();
        else if (!Hub.CanGuideFlipRules && Hub.CanGuideFlipProps && LevelRun.Level > Hub.BeginLevelId) ShowProps();
    }

    private void ShowRules()
    {
        var first = board.Tiles[0];
        // The shuffle has just moved the faces, so the partner is searched by face. First throws
        // if there is none.
        var partner = board.Tiles.First(tile => tile != first && tile.Face == first.Face);
        Hub.CanGuideFlipRules = false;
        var guide = Page.Node.Add(new UITileGameGuide());
        TileGuides.AddTapStep(guide, Page.Blocks[first], LanguageManager.Get(TextId.TurnTileOver));
        TileGuides.AddTapStep(guide, Page.Blocks[partner], LanguageManager.Get(TextId.TapMatchingTile));
        guide.AddFullScreenGuideStep(LanguageManager.Get(TextId.PairIsCleared));
        guide.AddGuideStep(new(LanguageManager.Get(TextId.WatchTheTime))
        {
            Target = timerDisplay, MaskSize = (1060, 240), MaskShape = "ui/box-40", IsNeedBackgroundAction = true,
        });
        guide.StartGuide();
    }

    private void ShowProps()
    {
        Hub.CanGuideFlipProps = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }
}

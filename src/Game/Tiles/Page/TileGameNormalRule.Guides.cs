/*
 * Runs from Init on a new level and picks a tutorial by comparing the level with Hub.BeginLevelId;
 * each tutorial clears its own flag in Hub as it starts.
 */
namespace Quillet.Game.Tiles;

// The tutorials of the tile game. The first level explains the rules, and the next one explains the helpers, such as undo.
public sealed partial class TileGameNormalRule
{
    protected override void TryShowGuide()
    {
        if (Hub.CanGuideRules && LevelRun.Level == Hub.BeginLevelId) ShowRules();
        else if (Hub.CanGuideProps && LevelRun.Level > Hub.BeginLevelId) ShowProps();
    }

    private void ShowRules()
    {
        var openTiles = board.Tiles.Where(board.IsOpen).ToList();
        // The filter runs per element, so openTiles[0] isn't read when no tile is open, and match
        // just stays empty.
        var equalTiles = openTiles.Where(tile => tile.Face == openTiles[0].Face);
        var match = equalTiles.Take(TrayBoard.MatchSize).Select(tile => Page.Blocks[tile]).ToArray();
        // Returning before the flag is cleared keeps the tutorial available for another try.
        if (match.Length < TrayBoard.MatchSize) return;
        Hub.CanGuideRules = false;
        string[] texts =
        [
            "*Three tiles of a kind* clear each other.\nTap the first one!",
            "Well done! Now the second one.",
            "And the third!",
        ];
        TileGuides.StartTapGuide(Page, match.Zip(texts), "*Three of a kind* are gone!\nNow clear all the others.");
    }

    private void ShowProps()
    {
        Hub.CanGuideProps = false;
        UITileGameGuide.GiveAndExplainProps(Page.Node, Props);
    }
}

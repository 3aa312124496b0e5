using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the tiles game. It computes a solution for each level and taps the tiles in that order.</summary>
internal sealed class TilesRobot(int levelCount) : BoardRobot("tiles", levelCount)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        // Read the tiles that are still on the board. A tutorial may already have removed some.
        var cards = board.Layout.Places.Select(place => board.FindTile(place)?.Face ?? -1).ToArray();
        foreach (var place in TileSolver.Solve(board.Layout, cards)!)
        {
            var tile = board.FindTile(board.Layout.Places[place])!;
            yield return Wait.For(TapTile(tile));
            if (tile.Place is not null)
            {
                // Don't fail if another robot uses this one as a helper. That robot calls this method again.
                if (IsHelper) yield break;
                Fail($"tile {place} of level {run.Level} doesn't move");
            }
            if (board.Tiles.Count == board.Layout.Places.Count / 2) yield return Wait.For(TakeScreenshot("middle"));
        }
    }

    /// <summary>Takes screenshots of two levels, several moves, the items that the player can use, and the offer to continue after a loss.</summary>
    protected override IEnumerator<Wait> FilmPage()
    {
        yield return Wait.For(OpenLevelWithoutTutorials(43));
        yield return Wait.For(TakeScreenshot("piles"));
        yield return Wait.For(OpenLevelWithoutTutorials(60));
        var game = (TrayBoard)Page.Rule.Board;
        foreach (var place in TileSolver.Solve(game.Layout, game.Layout.Asset.Faces)!.Take(10))
        {
            yield return Wait.For(TapTile(game.FindTile(game.Layout.Places[place])!));
            yield return Wait.For(Film("tap", 2));
        }
        yield return Wait.For(Film("landed", 8));
        yield return Wait.For(FillTray(game, TrayBoard.SlotCount - 2));
        yield return Wait.For(Tap(Page.Rule.Props[0]));
        yield return Wait.For(TakeScreenshot("recall", delay: 1));
        yield return Wait.For(Tap(Page.Rule.Props[1]));
        yield return Wait.For(TakeScreenshot("magnet-mode", delay: 0.5f));
        yield return Wait.For(TapTile(game.FreeTiles.First()));
        yield return Wait.For(Film("magnet", 6));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Tap(Page.Rule.Props[2]));
        yield return Wait.For(Film("shuffle", 8));
        yield return Wait.Seconds(1);
        yield return Wait.For(FillTray(game, TrayBoard.SlotCount));
        yield return Wait.For(TakeScreenshot("full", delay: 0.7f));
        yield return Wait.For(TakeScreenshot("question", delay: 2));
        PuzzleGames.CurrentRun!.TryPlayOn(TileGamePropId.Quillet_Coin, 100);
        yield return Wait.For(TakeScreenshot("gone-on", delay: 1.5f));
    }

    /// <summary>Fills the tray with tiles that are all different, so that none of them match.</summary>
    private IEnumerator<Wait> FillTray(TrayBoard game, int count)
    {
        while (game.Tray.Count < count) yield return Wait.For(TapTile(game.FreeTiles.First(tile => game.CountInTray(tile.Face) == 0)));
    }
}

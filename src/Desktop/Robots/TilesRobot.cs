using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the levels of the tiles the solver's way, without a prop.</summary>
internal sealed class TilesRobot(string levels) : BoardRobot("tiles", levels)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        // A guide may have cleared the first ones.
        var cards = board.Heap.Places.Select(place => board.At(place)?.Card ?? -1).ToArray();
        foreach (var place in TileSolver.Solve(board.Heap, cards)!)
        {
            var tile = board.At(board.Heap.Places[place])!;
            yield return Wait.For(Touch(tile));
            if (tile.Place is not null) Fail($"tile {place} of level {run.Level} doesn't move");
            if (board.Tiles.Count == board.Heap.Places.Count / 2) yield return Wait.For(Shoot("middle"));
        }
    }
}

/// <summary>Plays a game of the page with tiles.</summary>
internal abstract class BoardRobot(string game, string levels) : PuzzleRobot(game, levels)
{
    private static UITileGameMain2 Page => (UITileGameMain2)Pages!.GetCurrentFullPage()!;

    /// <summary>Until the level is won.</summary>
    protected abstract IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board);

    protected override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        yield return Wait.For(Shoot($"level-{run.Level}"));
        yield return Wait.For(PlayBoard(run, Page.rule.Board));
        yield return Wait.For(Expect("the win", () => !run.IsPlaying));
    }

    protected IEnumerator<Wait> Touch(Tile tile)
    {
        yield return Wait.For(Expect("a free hand", static () => Playing is not null));
        yield return Wait.For(Tap(Page.Blocks[tile]));
    }
}

using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the levels of the tiles the solver's way, without a prop.</summary>
internal sealed class TilesRobot(string levels) : PuzzleRobot("tiles", levels)
{
    private static UITileGameMain2 Page => (UITileGameMain2)Pages!.GetCurrentFullPage()!;

    protected override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        var board = Page.rule.Board;
        yield return Wait.For(Shoot($"tiles-{run.Level}"));
        foreach (var place in TileSolver.Solve(board.Heap, [.. board.Heap.Places.Select(place => board.At(place)!.Card)])!)
        {
            yield return Wait.For(Expect("a free hand", static () => Playing is not null));
            var tile = board.At(board.Heap.Places[place])!;
            yield return Wait.For(Tap(Page.Blocks[tile]));
            if (tile.Place is not null) Fail($"tile {place} of level {run.Level} doesn't move");
            if (board.Tiles.Count == board.Heap.Places.Count / 2) yield return Wait.For(Shoot("middle"));
        }
        yield return Wait.For(Expect("the win", () => !run.IsPlaying));
    }
}

using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the memory game. It only uses the tiles that it has seen.</summary>
internal sealed class FlipRobot(string levels) : BoardRobot("flip", levels)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        var seen = new List<Tile>();
        while (run.IsPlaying)
        {
            var pair = seen.GroupBy(static tile => tile.Face).FirstOrDefault(static group => group.Count() > 1)?.ToArray();
            var first = pair?[0] ?? board.Tiles.Except(seen).First();
            yield return Wait.For(TurnOver(first));
            var second = pair?[1] ?? seen.Find(tile => tile != first && tile.Face == first.Face) ?? board.Tiles.Except(seen).First(tile => tile != first);
            yield return Wait.For(TurnOver(second));
            if (first.Place is not null) yield return Wait.Seconds(1);
            seen.RemoveAll(static tile => tile.Place is null);
        }

        IEnumerator<Wait> TurnOver(Tile tile)
        {
            yield return Wait.For(TapTile(tile));
            if (!seen.Contains(tile)) seen.Add(tile);
        }
    }

    /// <summary>Films the start of a level, a tile that turns over, and the props.</summary>
    protected override IEnumerator<Wait> FilmPage()
    {
        TestLevel.Open("flip-12");
        yield return Wait.For(Expect("the board", static () => Pages?.GetCurrentFullPage() is UITileGameMain2 { isOpened: true }));
        for (var frame = 0; frame < 12; frame++)
        {
            yield return Wait.Seconds(0.3f);
            yield return Wait.For(TakeScreenshot("opening"));
        }
        yield return Wait.For(Expect("a free hand", static () => ActiveRun is not null));
        yield return Wait.For(TapTile(Page.Rule.Board.Tiles[3]));
        yield return Wait.For(Film("turn", 6));
        foreach (var prop in Page.Rule.Props)
        {
            yield return Wait.For(Tap(prop));
            yield return Wait.Seconds(0.8f);
            yield return Wait.For(TakeScreenshot($"prop-{prop.propIndex}"));
            yield return Wait.Seconds(5);
        }
    }
}

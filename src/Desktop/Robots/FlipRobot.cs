/*
 * Turns over two tiles at a time until the run ends, choosing them by the faces in a list that
 * starts empty for each board. The filming part doesn't use that list; it opens a fixed level.
 */
using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the memory game fairly: it only remembers tiles that were turned over before.</summary>
internal sealed class FlipRobot(int levelCount) : BoardRobot("flip", levelCount)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        var seenTiles = new List<Tile>();
        while (run.IsPlaying)
        {
            // A pair is known if the second tile of an earlier turn matched an older one: with A
            // seen, turning over B and then A leaves A, A for now.
            var knownPair = seenTiles.GroupBy(static tile => tile.Face).FirstOrDefault(static group => group.Count() > 1)?.ToArray();
            var first = knownPair?[0] ?? FindUnseenTile();
            yield return Wait.For(TurnOver(first));
            // The first tile is in the list by now, so the search must exclude it, and
            // FindUnseenTile can't return it again.
            var second = knownPair?[1] ?? seenTiles.Find(tile => tile != first && tile.Face == first.Face) ?? FindUnseenTile();
            yield return Wait.For(TurnOver(second));
            if (first.Place is not null) yield return Wait.Seconds(1);
            // Tiles without a place would otherwise be picked as a known pair again.
            seenTiles.RemoveAll(static tile => tile.Place is null);
        }

        Tile FindUnseenTile() => board.Tiles.Except(seenTiles).First();

        IEnumerator<Wait> TurnOver(Tile tile)
        {
            yield return Wait.For(TapTile(tile));
            // A tile listed twice would look like a pair.
            if (!seenTiles.Contains(tile)) seenTiles.Add(tile);
        }
    }

    /// <summary>Takes screenshots of the start of a level, of a tile that turns over, and of the items that the player can use.</summary>
    protected override IEnumerator<Wait> FilmPage()
    {
        TestLevel.Open("flip-12");
        yield return Wait.For(Expect("the board", static () => Pages?.GetCurrentFullPage() is UITileGameMain2 { isOpened: true }));
        yield return Wait.For(Film("opening", frames: 12, pause: 0.3f));
        yield return Wait.For(Expect("a level that accepts taps", static () => ActiveRun is not null));
        yield return Wait.For(TapTile(Page.Rule.Board.Tiles[3]));
        yield return Wait.For(Film("turn", 6));
        foreach (var prop in Page.Rule.Props)
        {
            yield return Wait.For(Tap(prop));
            yield return Wait.For(TakeScreenshot($"prop-{prop.propIndex}", delay: 0.8f));
            yield return Wait.Seconds(5);
        }
    }
}

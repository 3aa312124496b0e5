using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the pairs as a careful player would, and takes new faces when it is stuck.</summary>
internal sealed class PairsRobot(string levels) : BoardRobot("majiang", levels)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        var game = (MajiangGame)board;
        // What it costs to go on with a board that is stuck.
        if (!IsHelper)
        {
            Player.CurrencyData.CreditBalance(Math.Max(500 - Player.CurrencyData.CurrentBalance, 0));
            TileProp.Find(TileGamePropId.TILE_MAGNETNEW_ID)!.Count = 2;
        }
        while (run.IsPlaying && game.CanGoOn)
        {
            var pair = game.FreeTiles.GroupBy(static tile => tile.Card).Where(static face => face.Count() > 1)
                .MaxBy(face => face.Sum(game.CountUncoveredBy))!.Take(2).ToArray();
            foreach (var tile in pair) yield return Wait.For(Touch(tile));
            // It comes back to this board.
            if (pair[0].Place is not null && IsHelper) yield break;
            if (pair[0].Place is not null) Fail($"a pair of level {run.Level} doesn't go");
            if (board.Tiles.Count == board.Layout.Places.Count / 4 * 2) yield return Wait.For(TakeScreenshot("middle"));
        }
        if (game.IsWon || !run.IsPlaying) yield break;
        yield return Wait.For(Expect("the question", () => !run.IsPlaying));
        if (!IsHelper) Print($"majiang {run.Level}: stuck with {board.Tiles.Count} tiles");
    }

    /// <summary>A pair that meets, and the props.</summary>
    protected override IEnumerator<Wait> FilmPage()
    {
        yield return Wait.For(OpenLevelWithoutGuide(21));
        yield return Wait.For(TakeScreenshot("pairs"));
        var game = (MajiangGame)Page.rule.Board;
        foreach (var tile in game.FreeTiles.GroupBy(static tile => tile.Card).First(static face => face.Count() > 1).Take(2).ToArray())
            yield return Wait.For(Touch(tile));
        yield return Wait.For(Film("meet", 10));
        yield return Wait.For(Tap(Page.rule.Props[2]));
        yield return Wait.Seconds(0.3f);
        yield return Wait.For(TakeScreenshot("hint"));
        yield return Wait.For(Tap(Page.rule.Props[0]));
        yield return Wait.Seconds(1);
        yield return Wait.For(TakeScreenshot("flashlight"));
    }
}

using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the pairs game like a careful player, and pays to continue with new faces when it is stuck.</summary>
internal sealed class PairsRobot(string levels) : BoardRobot("majiang", levels)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        var game = (MajiangGame)board;
        // Enough coins and props to continue when no pair is left.
        if (!IsHelper)
        {
            Player.CurrencyData.CreditBalance(Math.Max(500 - Player.CurrencyData.CurrentBalance, 0));
            TileProp.Find(TileGamePropId.TILE_MAGNETNEW_ID)!.Count = 2;
        }
        while (run.IsPlaying && game.CanContinue)
        {
            // Prefers the faces whose tiles cover the most others.
            var pair = GetPairs(game).MaxBy(group => group.Sum(game.CountTilesOpenedBy))!.Take(2).ToArray();
            foreach (var tile in pair) yield return Wait.For(TapTile(tile));
            if (pair[0].Place is not null)
            {
                // The robot that uses this one as a helper calls this method again.
                if (IsHelper) yield break;
                Fail($"a pair of level {run.Level} doesn't go");
            }
            // Half of the tiles, rounded to pairs.
            if (board.Tiles.Count == board.Layout.Places.Count / 4 * 2) yield return Wait.For(TakeScreenshot("middle"));
        }
        if (game.IsWon || !run.IsPlaying) yield break;
        yield return Wait.For(Expect("the offer to continue", () => !run.IsPlaying));
        if (!IsHelper) Print($"majiang {run.Level}: stuck with {board.Tiles.Count} tiles");
    }

    /// <summary>Films a pair that is removed, and the props.</summary>
    protected override IEnumerator<Wait> FilmPage()
    {
        yield return Wait.For(OpenLevelWithoutGuide(21));
        yield return Wait.For(TakeScreenshot("pairs"));
        var game = (MajiangGame)Page.Rule.Board;
        foreach (var tile in GetPairs(game).First().Take(2).ToArray()) yield return Wait.For(TapTile(tile));
        yield return Wait.For(Film("meet", 10));
        yield return Wait.For(Tap(Page.Rule.Props[2]));
        yield return Wait.For(TakeScreenshot("hint", delay: 0.3f));
        yield return Wait.For(Tap(Page.Rule.Props[0]));
        yield return Wait.For(TakeScreenshot("flashlight", delay: 1));
    }

    /// <summary>Returns the free tiles by their faces, without those that have no partner.</summary>
    private static IEnumerable<IGrouping<int, Tile>> GetPairs(MajiangGame game) =>
        game.FreeTiles.GroupBy(static tile => tile.Face).Where(static group => group.Count() > 1);
}

using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the pairs game, in which the player removes pairs of equal tiles. If no pair is left, the robot pays to continue.</summary>
internal sealed class PairsRobot(int levelCount) : BoardRobot("majiang", levelCount)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        var game = (PairsBoard)board;
        // Give the player enough coins and props (items such as undo) to continue when no pair is left.
        if (!IsHelper)
        {
            Player.CurrencyData.CreditBalance(Math.Max(500 - CoinBalance, 0));
            TileProp.Find(TileGamePropId.TILE_MAGNETNEW_ID)!.Count = 2;
        }
        while (run.IsPlaying && game.CanContinue)
        {
            // Choose the pair that covers the most other tiles.
            var pair = GetPairs(game).MaxBy(group => group.Sum(game.CountTilesOpenedBy))!.Take(2).ToArray();
            foreach (var tile in pair) yield return Wait.For(TapTile(tile));
            if (pair[0].Place is not null)
            {
                // Don't fail if another robot uses this one as a helper. That robot calls this method again.
                if (IsHelper) yield break;
                Fail($"a pair of level {run.Level} wasn't removed");
            }
            // Take a screenshot when half of the tiles are left. The number is rounded down to an even one, because tiles are removed in pairs.
            if (board.Tiles.Count == board.Layout.Places.Count / 4 * 2) yield return Wait.For(TakeScreenshot("middle"));
        }
        if (game.IsWon || !run.IsPlaying) yield break;
        yield return Wait.For(Expect("the offer to continue", () => !run.IsPlaying));
        if (!IsHelper) Print($"majiang {run.Level}: stuck with {board.Tiles.Count} tiles");
    }

    /// <summary>Takes screenshots of a pair that is removed, and of the items that the player can use.</summary>
    protected override IEnumerator<Wait> FilmPage()
    {
        yield return Wait.For(OpenLevelWithoutTutorials(21));
        yield return Wait.For(TakeScreenshot("pairs"));
        var game = (PairsBoard)Page.Rule.Board;
        foreach (var tile in GetPairs(game).First().Take(2).ToArray()) yield return Wait.For(TapTile(tile));
        yield return Wait.For(Film("meet", 10));
        yield return Wait.For(Tap(Page.Rule.Props[2]));
        yield return Wait.For(TakeScreenshot("hint", delay: 0.3f));
        yield return Wait.For(Tap(Page.Rule.Props[0]));
        yield return Wait.For(TakeScreenshot("flashlight", delay: 1));
    }

    /// <summary>Groups the tiles that can be removed by their pictures. Leaves out tiles without a partner.</summary>
    private static IEnumerable<IGrouping<int, Tile>> GetPairs(PairsBoard game) =>
        game.FreeTiles.GroupBy(static tile => tile.Face).Where(static group => group.Count() > 1);
}

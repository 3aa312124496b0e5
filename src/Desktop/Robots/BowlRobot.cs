using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Plays bowls full of things. It knows only what can be seen. Where pictures are wanted, it films one of the levels.</summary>
internal sealed class BowlRobot(string levels) : PuzzleRobot("3d", levels)
{
    private const int Filmed = 3;
    private static readonly int[] filmedProps = [TileGamePropId.TILE3D_REVERT, TileGamePropId.TILE3D_FROZEN];

    private readonly CarefulPlayer player = new(new Random(1), overlooks: 0);

    /// <summary>A heap in motion takes long to draw where there is no graphics card.</summary>
    protected override bool SkipsDrawing => true;

    private static UITile3DGameLevel Page => (UITile3DGameLevel)Pages!.GetCurrentFullPage()!;

    internal override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        var game = Page.Controller;
        if (run.Level == Filmed) yield return Wait.For(Film("throw", pause: 0.3f));
        // Where the clock hurries, things fall slower than it goes.
        yield return Wait.For(Expect("a heap at rest", () => game.Physics.IsAtRest && game.TakesTaps, 40));
        yield return Wait.For(TakeScreenshot($"bowl-{run.Level}"));
        // Whoever comes here again and again has used up what it shows.
        if (run.Level == Filmed && !IsHelper && filmedProps.All(static prop => TilePropManager.Instance.GetPropCount(prop) > 0))
            yield return Wait.For(FilmAThree(game));
        var (all, half) = (game.GetRemainItemCount(), false);
        while (run.IsPlaying && ActiveRun == run)
        {
            if (!half && game.GetRemainItemCount() < all * 2 / 3)
            {
                half = true;
                yield return Wait.For(TakeScreenshot("half"));
            }
            if (player.Choose(game) is { } seen) yield return Wait.For(Tap(Page.Board.GetScreenPosition(seen)));
            yield return Wait.Seconds(0.25f);
        }
        // A lesson may lie over it.
        if (run.IsPlaying || game.gameState == GameState.Success || IsHelper) yield break;
        yield return Wait.For(TakeScreenshot("lost"));
        Fail($"level {run.Level} ends {game.gameState} with {game.RemainTime:0} seconds, "
            + $"{game.RemainGoalCount} to collect and {string.Join(", ", game.eliminateAreaItems.Select(static tile => tile.Id))} in the tray");
    }

    /// <summary>A tap, a thing on its way back, a match, and the clock frozen.</summary>
    private IEnumerator<Wait> FilmAThree(Tile3dController game)
    {
        yield return Wait.For(Touch(game));
        yield return Wait.For(Film("tap", pause: 0.05f));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Tap(Page.Node.FindDeep($"{TileGamePropId.TILE3D_REVERT}")!));
        yield return Wait.For(Film("back", pause: 0.1f));
        yield return Wait.Seconds(2);
        for (var i = 0; i < Tile3dConst.Group; i++) yield return Wait.For(Touch(game));
        yield return Wait.For(Film("match", pause: 0.1f));
        yield return Wait.For(Tap(Page.Node.FindDeep($"{TileGamePropId.TILE3D_FROZEN}")!));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(TakeScreenshot("freeze"));
    }

    private IEnumerator<Wait> Touch(Tile3dController game)
    {
        var at = Page.Board.GetScreenPosition(player.Choose(game)!.Value);
        yield return Wait.For(Swipe([at, at], 12));
    }
}

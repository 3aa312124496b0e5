using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Plays levels of the bowl game, using only what a player can see. It takes a series of screenshots in one of the levels.</summary>
internal sealed class BowlRobot(int levelCount) : PuzzleRobot("3d", levelCount)
{
    private const int FilmedLevel = 3;
    private static readonly int[] FilmedProps = [TileGamePropId.TILE3D_REVERT, TileGamePropId.TILE3D_FROZEN];

    private readonly CarefulPlayer player = new(new Random(1), overlookChance: 0);

    /// <summary>Drawing is skipped, because a moving heap takes long to draw without a graphics card.</summary>
    protected override bool SkipsDrawing => true;

    private static UITile3DGameLevel Page => (UITile3DGameLevel)Pages!.GetCurrentFullPage()!;

    internal override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        var game = Page.Controller;
        if (run.Level == FilmedLevel) yield return Wait.For(Film("throw", pause: 0.3f));
        // The objects need time to stop moving. This can take longer if the game runs at high speed, because the physics can't keep up.
        yield return Wait.For(Expect("a heap at rest", () => game.Physics.IsAtRest && game.CanTakeTiles, 40));
        yield return Wait.For(TakeScreenshot($"bowl-{run.Level}"));
        // The screenshots of a match use up props (items such as undo), so skip them if the player has none left.
        var hasProps = FilmedProps.All(static prop => TilePropManager.Instance.GetPropCount(prop) > 0);
        if (run.Level == FilmedLevel && !IsHelper && hasProps)
        {
            // Each screenshot takes a frame, which lasts up to a third of a second at high speed. Restore the time that the earlier screenshots have
            // used up. Otherwise, it runs out before the level is won.
            game.RemainTime = run.LevelConfig!.Time1;
            yield return Wait.For(FilmMatch(game));
        }
        yield return Wait.For(TapObjects(run, game));
        // If the level hasn't ended, a tutorial may have interrupted the robot.
        var isLost = !run.IsPlaying && game.gameState != GameState.Success;
        if (!isLost || IsHelper) yield break;
        yield return Wait.For(TakeScreenshot("lost"));
        var tray = string.Join(", ", game.eliminateAreaItems.Select(static tile => tile.Id));
        Fail($"level {run.Level} ends {game.gameState} with {game.RemainTime:0} seconds, {game.RemainGoalCount} to collect and {tray} in the tray");
    }

    /// <summary>Taps objects until the level has ended or is covered by a page.</summary>
    private IEnumerator<Wait> TapObjects(LevelRun run, Tile3dController game)
    {
        var itemCount = game.GetRemainItemCount();
        var hasFilmedMiddle = false;
        while (run.IsPlaying && ActiveRun == run)
        {
            if (!hasFilmedMiddle && game.GetRemainItemCount() < itemCount * 2 / 3)
            {
                hasFilmedMiddle = true;
                yield return Wait.For(TakeScreenshot("half"));
            }
            if (player.ChooseTile(game) is { } position) yield return Wait.For(Tap(Page.Board.GetScreenPosition(position)));
            yield return Wait.Seconds(0.25f);
        }
    }

    /// <summary>Takes screenshots of a tap, of undoing the tap, of three matching objects, and of stopping the clock.</summary>
    private IEnumerator<Wait> FilmMatch(Tile3dController game)
    {
        yield return Wait.For(TapSlowly(game));
        yield return Wait.For(Film("tap", pause: 0.05f));
        yield return Wait.Seconds(0.5f);
        yield return Wait.For(Tap(Page.Node.FindDeep($"{TileGamePropId.TILE3D_REVERT}")!));
        yield return Wait.For(Film("back", pause: 0.1f));
        yield return Wait.Seconds(2);
        for (var i = 0; i < Tile3dConst.MatchSize; i++) yield return Wait.For(TapSlowly(game));
        yield return Wait.For(Film("match", pause: 0.1f));
        yield return Wait.For(Tap(Page.Node.FindDeep($"{TileGamePropId.TILE3D_FROZEN}")!));
        yield return Wait.For(TakeScreenshot("freeze", delay: 0.5f));
    }

    /// <summary>Presses an object, and holds the button for some frames before releasing it.</summary>
    private IEnumerator<Wait> TapSlowly(Tile3dController game)
    {
        var position = Page.Board.GetScreenPosition(player.ChooseTile(game)!.Value);
        yield return Wait.For(Swipe([position, position], 12));
    }
}

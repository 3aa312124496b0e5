using Quillet.Game.Bowl;
using Quillet.Game.SideGames;

namespace Quillet.Desktop.Robots;

/// <summary>Plays bowls full of things. It knows only what can be seen.</summary>
internal sealed class BowlRobot(string levels) : PuzzleRobot("3d", levels)
{
    /// <summary>A heap in motion takes long to draw where there is no graphics card.</summary>
    protected override bool Hurries => true;

    private readonly CarefulPlayer player = new(new Random(1), overlooks: 0);

    private static UITile3DGameLevel Page => (UITile3DGameLevel)Pages!.GetCurrentFullPage()!;

    protected override IEnumerator<Wait> PlayLevel(LevelRun run)
    {
        var game = Page.Controller;
        yield return Wait.For(Expect("a heap at rest", () => game.Heap.Resting && game.TakesTaps, 15));
        yield return Wait.For(Shoot($"bowl-{run.Level}"));
        var (all, half) = (game.GetRemainItemCount(), false);
        while (run.IsPlaying && Playing == run)
        {
            if (!half && game.GetRemainItemCount() < all * 2 / 3)
            {
                half = true;
                yield return Wait.For(Shoot("half"));
            }
            if (player.Choose(game) is { } seen) yield return Wait.For(Tap(Page.Board.OnScreen(seen)));
            yield return Wait.Seconds(0.25f);
        }
        if (game.gameState == GameState.Success) yield break;
        yield return Wait.For(Shoot("lost"));
        Fail($"level {run.Level} ends {game.gameState} with {game.RemainTime:0} seconds, {game.RemainGoalCount} to collect and {string.Join(", ", game.eliminateAreaItems.Select(static tile => tile.Id))} in the tray");
    }
}

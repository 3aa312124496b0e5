using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the pairs as a careful player would, and takes new faces when it is stuck.</summary>
internal sealed class PairsRobot(string levels) : BoardRobot("majiang", levels)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        var game = (MajiangGame)board;
        while (run.IsPlaying && game.CanGoOn)
        {
            var pair = game.Free.GroupBy(static tile => tile.Card).Where(static face => face.Count() > 1).MaxBy(face => face.Sum(game.Frees))!.Take(2).ToArray();
            foreach (var tile in pair) yield return Wait.For(Touch(tile));
            if (pair[0].Place is not null) Fail($"a pair of level {run.Level} doesn't go");
            if (board.Tiles.Count == board.Heap.Places.Count / 4 * 2) yield return Wait.For(Shoot("middle"));
        }
        if (run.IsPlaying) yield return Wait.For(Expect("the question", () => !run.IsPlaying));
    }
}

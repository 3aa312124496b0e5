using Quillet.Game.SideGames;
using Quillet.Game.Tiles;

namespace Quillet.Desktop.Robots;

/// <summary>Plays the memory game. It knows only what it has seen.</summary>
internal sealed class FlipRobot(string levels) : BoardRobot("flip", levels)
{
    protected override IEnumerator<Wait> PlayBoard(LevelRun run, TileBoard board)
    {
        var seen = new List<Tile>();
        while (run.IsPlaying)
        {
            var pair = seen.GroupBy(static tile => tile.Card).FirstOrDefault(static face => face.Count() > 1)?.ToArray();
            var first = pair?[0] ?? board.Tiles.Except(seen).First();
            yield return Wait.For(Turn(first));
            var second = pair?[1] ?? seen.Find(tile => tile != first && tile.Card == first.Card) ?? board.Tiles.Except(seen).First(tile => tile != first);
            yield return Wait.For(Turn(second));
            if (first.Place is not null) yield return Wait.Seconds(1);
            seen.RemoveAll(static tile => tile.Place is null);
        }

        IEnumerator<Wait> Turn(Tile tile)
        {
            yield return Wait.For(Touch(tile));
            if (!seen.Contains(tile)) seen.Add(tile);
        }
    }
}

using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays so many levels from where the player stands, swiping every answer over the wheel. It tells how each went, with the
/// memory that the game holds, and keeps pictures of its start, its middle and its end.
/// </summary>
internal sealed class SolveRobot(string levels) : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        var count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 1;
        for (var i = 0; i < count; i++)
        {
            yield return Wait.For(GetReady());
            yield return Wait.For(Solve(Master!.gamePtr));
            yield return Wait.For(GoOn(last: i == count - 1));
        }
    }

    private IEnumerator<Wait> Solve(BaseGame game)
    {
        var name = Player.LevelData.CurrentAbsLevel;
        var (words, found, began) = (game.wordList.Count, 0, Stage.Clock.Time);
        yield return Wait.For(Shoot($"level-{name}-start"));
        foreach (var word in game.wordList.ToArray())
        {
            // Crossing words may have completed it.
            if (word.hasFind) continue;
            while (!word.hasFind)
            {
                yield return Wait.For(GetReady());
                yield return Wait.For(Swipe(Way(game._pan, word.answer)));
                // A dialog or a lesson may have come between.
                if (word.hasFind || !Ready() || Asks() is not null) continue;
                Fail($"level {name}: '{word.answer}' was swiped on {game.gameLevelData.word}, but not found");
                yield break;
            }
            if (++found == (words + 1) / 2)
            {
                yield return Wait.Seconds(0.7f);
                yield return Wait.For(Shoot($"level-{name}-middle"));
            }
        }
        var megabytes = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        Say($"level {name}: {game.gameLevelData.word}, {words} words, {Stage.Clock.Time - began:0.0} s, {megabytes:0.0} MB");
    }
}

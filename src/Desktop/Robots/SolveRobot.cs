using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays so many levels from where the player stands, swiping every answer over the wheel. It tells each word as soon as it
/// can't be lost any more, then how the level went and how much memory the game holds. It keeps pictures of each level's
/// start, middle and end.
/// </summary>
internal sealed class SolveRobot(string levels) : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        var count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 1;
        for (var i = 0; i < count; i++)
        {
            yield return Wait.For(EnterLevel());
            yield return Wait.For(PrepareToSwipe());
            if (!CanTapNext) yield return Wait.For(Solve(Master!.gamePtr));
            yield return Wait.For(FinishLevel(last: i == count - 1));
        }
    }

    private IEnumerator<Wait> Solve(BaseGame game)
    {
        var name = Player.LevelData.CurrentAbsLevel;
        var (words, found, began) = (game.wordList.Count, 0, Stage.Clock.Time);
        yield return Wait.For(TakeScreenshot($"level-{name}-start"));
        Console.Write($"level {name}, {game.gameLevelData.word}:");
        foreach (var word in game.wordList.ToArray())
        {
            // Crossing words may have completed it.
            if (word.hasFind) continue;
            yield return Wait.For(SwipeWord(word));
            // The frame after the next one begins when the store has it.
            yield return Wait.Frame;
            yield return Wait.Frame;
            Console.Write($" {word.answer}");
            if (++found == (words + 1) / 2)
            {
                yield return Wait.Seconds(0.7f);
                yield return Wait.For(TakeScreenshot($"level-{name}-middle"));
            }
        }
        var megabytes = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        Print($" ({words} words, {Stage.Clock.Time - began:0.0} s, {megabytes:0.0} of {Environment.WorkingSet / 1e6:0} MB)");
    }
}

using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays a number of levels from the player's newest one, and swipes every answer. It prints each word when that is saved, and the time and
/// memory after each level. It takes screenshots of the start, the middle and the end of each level.
/// </summary>
internal sealed class SolveRobot(string levels) : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        var levelCount = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 1;
        for (var i = 0; i < levelCount; i++)
        {
            yield return Wait.For(EnterNewestLevel());
            yield return Wait.For(PrepareToSwipe());
            if (!CanTapNext) yield return Wait.For(Solve(Master!.gamePtr));
            yield return Wait.For(FinishLevel(isLast: i == levelCount - 1));
        }
    }

    private IEnumerator<Wait> Solve(BaseGame game)
    {
        var levelNumber = Player.LevelData.CurrentAbsLevel;
        var wordCount = game.wordList.Count;
        var swipedWords = 0;
        var start = Stage.Clock.Time;
        yield return Wait.For(TakeScreenshot($"level-{levelNumber}-start"));
        Console.Write($"level {levelNumber}, {game.gameLevelData.Letters}:");
        foreach (var word in game.wordList.ToArray())
        {
            // Crossing words may have revealed all letters of this one.
            if (word.hasFind) continue;
            yield return Wait.For(SwipeWord(word));
            // The word is on the disk when the frame after the next one begins.
            yield return Wait.Frame;
            yield return Wait.Frame;
            Console.Write($" {word.Answer}");
            swipedWords++;
            if (swipedWords == (wordCount + 1) / 2) yield return Wait.For(TakeScreenshot($"level-{levelNumber}-middle", delay: 0.7f));
        }
        var megabytes = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        Print($" ({wordCount} words, {Stage.Clock.Time - start:0.0} s, {megabytes:0.0} of {Environment.WorkingSet / 1e6:0} MB)");
    }
}

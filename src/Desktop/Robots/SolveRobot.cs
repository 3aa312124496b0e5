namespace Quillet.Desktop.Robots;

/// <summary>
/// Wins levels by swiping every word, starting with the player's newest level. It prints each word once the player's progress is saved, and the time
/// and memory used for each level.
/// </summary>
internal sealed class SolveRobot(int levelCount) : LevelRobot
{
    protected override IEnumerator<Wait> Play()
    {
        for (var i = 0; i < levelCount; i++)
        {
            yield return Wait.For(EnterNewestLevel());
            yield return Wait.For(PrepareToSwipe());
            if (!CanTapNext) yield return Wait.For(Solve(CurrentGame!));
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
            // Skip words whose letters were all revealed by other words that cross them.
            if (word.hasFind) continue;
            yield return Wait.For(SwipeWord(word));
            // Wait two frames. By then, the word is stored on the disk.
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

using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Plays so many levels from where the player stands, swiping every answer over the wheel. It tells how each went, with the
/// memory that the game holds, and keeps pictures of its start, its middle and its end.
/// </summary>
internal sealed class SolveRobot(string levels) : Robot
{
    private static LevelMaster? Master => LevelMaster.instance;

    protected override IEnumerator<Wait> Play()
    {
        var count = int.TryParse(levels, CultureInfo.InvariantCulture, out var number) ? number : 1;
        for (var i = 0; i < count; i++)
        {
            yield return Wait.For(Expect("a level", Ready));
            yield return Wait.For(Solve(Master!.gamePtr));
            yield return Wait.For(GoOn(last: i == count - 1));
        }
    }

    private IEnumerator<Wait> Solve(BaseGame game)
    {
        var name = AppFacade.Instance.GetDataManager.LevelData.CurrentAbsLevel;
        var (words, found, began) = (game.wordList.Count, 0, Stage.Clock.Time);
        yield return Wait.For(Shoot($"level-{name}-start"));
        foreach (var word in game.wordList.ToArray())
        {
            // Crossing words may have completed it.
            if (word.hasFind) continue;
            yield return Wait.For(Swipe(Way(game._pan, word.answer)));
            if (!word.hasFind)
            {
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

    private IEnumerator<Wait> GoOn(bool last)
    {
        yield return Wait.For(Expect("the win", static () => Next() is { Alive: true, Interactable: true }));
        yield return Wait.Seconds(0.6f);
        yield return Wait.For(Shoot("won"));
        if (last) yield break;
        yield return Wait.For(Tap(Next()!));
        yield return Wait.For(Expect("the next level", static () => Next() is not { Alive: true, Interactable: true }));
    }

    /// <summary>A player waits too until the wheel is there to see.</summary>
    private static bool Ready() =>
        Master?.gamePtr is { wordList.Count: > 0, forbidenCtrlCover.Active: false } game && !game.IsGameFinish()
        && game._pan is { Shuffling: false, lineDrawer: { canControl: true, Node.Alive: true }, Node.RealAlpha: > 0.95f } pan
        && pan.panLettersList.TrueForAll(static letter => letter.Node.Scale.X > 0.8f);

    private static Button? Next() => Stage.World.FindIn<NewWinDialog>()?.NextButton;

    /// <summary>Over one letter of the wheel for each of the word.</summary>
    private static List<Vec2> Way(Pan pan, string word)
    {
        var free = pan.panLettersList.ToList();
        var way = new List<Vec2>();
        foreach (var character in word)
        {
            var letter = free.First(letter => letter.letter[0] == character);
            free.Remove(letter);
            way.Add(Place(letter.Node));
        }
        return way;
    }
}

namespace Quillet.Desktop.Robots;

// Chooses and swipes words.
internal abstract partial class LevelRobot
{
    /// <summary>
    /// Waits until the player can swipe words, and closes dialogs and tutorials that open before. Also returns if the level is already won: the
    /// player may have left it after the last word, or the hint of a tutorial may have completed it.
    /// </summary>
    protected IEnumerator<Wait> PrepareToSwipe()
    {
        yield return Wait.For(Expect("a level", static () => HasLevelAppeared() || CanTapNext));
        while (!CanTapNext && (!CanSwipe() || FindNodeToTap() is not null))
        {
            yield return Wait.For(Expect("a free letter wheel", static () => CanSwipe() || FindNodeToTap() is not null || CanTapNext));
            if (FindNodeToTap() is { } node) yield return Wait.For(Tap(node, pause: 1));
        }
    }

    /// <summary>Swipes a word until the game has found it. Returns early if a tutorial asks for another word.</summary>
    protected IEnumerator<Wait> SwipeWord(Word word)
    {
        var failures = 0;
        while (!word.hasFind)
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) break;
            var game = CurrentGame!;
            yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
            var wasInterrupted = !CanSwipe() || FindNodeToTap() is not null;
            if (word.hasFind || wasInterrupted) continue;
            // During a tutorial, the letter wheel only accepts the word that the tutorial asks for.
            var requestedWord = game.Wheel.GetFixedAnswer();
            if (requestedWord != "" && requestedWord != word.Answer) yield break;
            // At high speed, a dialog can open and close during a swipe. Only fail after three attempts.
            failures++;
            if (failures == 3)
            {
                Fail($"'{word.Answer}' was swiped on {game.gameLevelData.Letters}, but not found");
                yield break;
            }
        }
    }

    /// <summary>Returns the positions of a word's letters on the letter wheel, in the order in which they must be swiped.</summary>
    protected static List<Vec2> GetSwipePath(Pan wheel, string word)
    {
        var unusedLetters = wheel.panLettersList.ToList();
        var path = new List<Vec2>();
        foreach (var character in word)
        {
            var letter = unusedLetters.First(letter => letter.Letter[0] == character);
            unusedLetters.Remove(letter);
            path.Add(GetScreenPosition(letter.Node));
        }
        return path;
    }

    /// <summary>
    /// Returns the next word to swipe: the one that a tutorial asks for, or the missing word with the most butterflies. Null if all words are found.
    /// </summary>
    protected static Word? ChooseWord(BaseGame game)
    {
        var requestedWord = game.Wheel.GetFixedAnswer();
        var missingWords = game.GetUnFinishWord();
        return missingWords.Find(word => word.Answer == requestedWord) ?? missingWords.MaxBy(CountButterflies);
    }

    protected static int CountButterflies(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);

    /// <summary>Returns a word that wasn't found yet, or null if the level is won.</summary>
    protected static string? FindMissingWord(BaseGame game) =>
        !game.IsGameFinish() && game.FindAnUnSolvedAnswer() is { Length: > 0 } word ? word : null;

    protected static IEnumerator<Wait> SubmitAllWords()
    {
        var game = CurrentGame!;
        while (FindMissingWord(game) is { } word)
        {
            game.AnswerCheckQueue(word);
            yield return Wait.Seconds(0.2f);
        }
    }

    /// <summary>Returns words of the given length that can be formed from the level's letters, but aren't part of its crossword.</summary>
    protected static IEnumerable<string> GetBonusWords(int length)
    {
        var letters = CurrentGame!.gameLevelData.Letters;
        var answers = CurrentGame.wordList.Select(static word => word.Answer).ToHashSet();
        return GetPermutations("", letters, length).Distinct()
            .Where(word => !answers.Contains(word) && Player.BonusData.IsExitInBonusWords(word));
    }

    /// <summary>
    /// Returns all strings of the given length that begin with <paramref name="start"/> and continue with some of the remaining letters.
    /// </summary>
    private static IEnumerable<string> GetPermutations(string start, string remaining, int length)
    {
        if (start.Length == length) return [start];
        return Enumerable.Range(0, remaining.Length).SelectMany(i => GetPermutations(start + remaining[i], remaining.Remove(i, 1), length));
    }
}

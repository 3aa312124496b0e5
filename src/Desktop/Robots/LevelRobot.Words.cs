namespace Quillet.Desktop.Robots;

// Chooses and swipes words.
internal abstract partial class LevelRobot
{
    /// <summary>
    /// Waits until words can be swiped, and follows dialogs and lessons that come before. It also returns if the level is won already: it may
    /// have been left after its last word, or the hint of a lesson has completed it.
    /// </summary>
    protected IEnumerator<Wait> PrepareToSwipe()
    {
        yield return Wait.For(Expect("a level", static () => HasLevelAppeared() || CanTapNext));
        while (!CanTapNext && (!CanSwipe() || FindNodeToTap() is not null))
        {
            yield return Wait.For(Expect("a free letter wheel", static () => CanSwipe() || FindNodeToTap() is not null || CanTapNext));
            if (FindNodeToTap() is not { } guidedNode) continue;
            yield return Wait.For(Tap(guidedNode, pause: 1));
        }
    }

    /// <summary>Swipes a word until it is found, or returns if a lesson asks for another word.</summary>
    protected IEnumerator<Wait> SwipeWord(Word word)
    {
        var failures = 0;
        while (!word.hasFind)
        {
            yield return Wait.For(PrepareToSwipe());
            if (word.hasFind) break;
            var game = Master!.gamePtr;
            yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word.Answer)));
            // A dialog or a lesson may have interrupted the swipe.
            if (word.hasFind || !CanSwipe() || FindNodeToTap() is not null) continue;
            // The wheel only accepts the word of a lesson.
            if (game.Wheel.GetFixedAnswer() is not "" and var guidedWord && guidedWord != word.Answer) yield break;
            // At high speed a dialog can open and close during a swipe, so try again.
            failures++;
            if (failures < 3) continue;
            Fail($"'{word.Answer}' was swiped on {game.gameLevelData.Letters}, but not found");
            yield break;
        }
    }

    /// <summary>Returns the positions of the word's letters on the wheel. Each letter of the wheel is used once.</summary>
    protected static List<Vec2> GetSwipePath(Pan pan, string word)
    {
        var unusedLetters = pan.panLettersList.ToList();
        var path = new List<Vec2>();
        foreach (var character in word)
        {
            var letter = unusedLetters.First(letter => letter.Letter[0] == character);
            unusedLetters.Remove(letter);
            path.Add(GetScreenPosition(letter.Node));
        }
        return path;
    }

    /// <summary>Returns the word that a lesson asks for, or else the missing word with the most butterflies. Null if all words are found.</summary>
    protected static Word? ChooseWord(BaseGame game)
    {
        var guidedWord = game.Wheel.GetFixedAnswer();
        var missingWords = game.GetUnFinishWord();
        return missingWords.Find(word => word.Answer == guidedWord) ?? missingWords.MaxBy(CountButterflies);
    }

    protected static int CountButterflies(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);

    protected static IEnumerator<Wait> SubmitAllWords()
    {
        var game = Master!.gamePtr;
        while (game.FindAnUnSolvedAnswer() is not "" and var word && !game.IsGameFinish())
        {
            game.AnswerCheckQueue(word);
            yield return Wait.Seconds(0.2f);
        }
    }

    /// <summary>Returns bonus words: words of this length that the level's letters can form, but that aren't answers.</summary>
    protected static IEnumerable<string> GetBonusWords(int length)
    {
        var letters = Master!.gamePtr.gameLevelData.Letters;
        var answers = Master.gamePtr.wordList.Select(static word => word.Answer).ToHashSet();
        return GetPermutations("", letters, length).Distinct().Where(word => !answers.Contains(word) && Player.BonusData.IsExitInBonusWords(word));
    }

    /// <summary>Returns all strings of this length that begin with <paramref name="start"/> and continue with the remaining letters.</summary>
    private static IEnumerable<string> GetPermutations(string start, string remaining, int length)
    {
        if (start.Length == length) return [start];
        return Enumerable.Range(0, remaining.Length).SelectMany(i => GetPermutations(start + remaining[i], remaining.Remove(i, 1), length));
    }
}

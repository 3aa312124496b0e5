using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// This part shows the tutorials of the first levels. They explain how to swipe words, what moves are, and how a caught butterfly reveals others.
public partial class ButterFlyGame
{
    private bool isTargetExplained;

    /// <summary>
    /// The tutorial of the current level, even if the player has finished it; null if the level has none. Modes without tutorials don't set the index of the
    /// level, so it is still that of a level in the gardens.
    /// </summary>
    private static LevelTutorial? CurrentTutorial => Mode.GivesButterflyTutorials ? LevelTutorial.Find(Level.ButterFlyLevelIndex) : null;

    /// <summary>The tutorial of the current level; null if it has none, or if the player has finished it.</summary>
    private static LevelTutorial? PendingTutorial => CurrentTutorial is { IsFinished: false } tutorial ? tutorial : null;

    /// <summary>The type of the tutorial that asks the player to swipe the level's first word.</summary>
    public static GuideType WordTutorial => PendingTutorial is { ExplainsChains: true } ? GuideType.CatchButterfly2 : GuideType.FirstWord;

    /// <summary>Whether the tutorial still has a word that the player should swipe.</summary>
    public override bool CanInitFirstWord(string fromWhere) => PendingTutorial is not null && FindAnUnSolvedAnswer() != "";

    /// <summary>
    /// Returns the next word that the tutorial asks for. If no butterfly sits on this word, returns the word with the most butterflies instead, so that the
    /// player doesn't waste a move.
    /// </summary>
    public override string FindAnUnSolvedAnswer()
    {
        if (PendingTutorial is not { } tutorial) return base.FindAnUnSolvedAnswer();
        if (FoundWordsCount() >= tutorial.Words.Length) return "";
        var wordsLeft = GetUnFinishWord();
        var plannedWord = tutorial.Words.Select(FindWord).FirstOrDefault(static word => word is not null);
        var isUseful = plannedWord is not null && CountButterflies(plannedWord) > 0;
        var chosenWord = isUseful ? plannedWord : wordsLeft.MaxBy(CountButterflies);
        return chosenWord?.Answer ?? "";

        Word? FindWord((string Text, string? Report) planned) => wordsLeft.Find(word => word.Answer == planned.Text);
        static int CountButterflies(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);
    }

    public override bool CheckAnswer(string word)
    {
        var requestedWord = Wheel.GetFixedAnswer();
        if (!base.CheckAnswer(word)) return false;
        var report = CurrentTutorial?.Words.FirstOrDefault(planned => planned.Text == word).Report;
        if (word == requestedWord && report is not null) ReportDataManager.ButterflyGuideEvent(report);
        Wheel.SetFixedAnswer("");
        return true;
    }

    /// <summary>Called when a tutorial closes. If the level has ended, stores that its tutorial is finished.</summary>
    public override void CloseUserGuide()
    {
        if (isLevelFinish) PendingTutorial?.MarkAsFinished();
    }

    /// <summary>Does nothing, because the tutorial only continues when the butterflies have landed. See <see cref="ContinueLevelTutorial"/>.</summary>
    protected override void ContinueTutorial() { }

    private void ContinueLevelTutorial()
    {
        if (PendingTutorial is { } tutorial) StartCoroutine(ExplainAndShowNextWord(tutorial.Explanation));
    }

    /// <summary>Explains what has just happened on the board, and then asks the player to swipe the next word.</summary>
    private IEnumerator<Wait> ExplainAndShowNextWord(GuideType explanation)
    {
        var isRepeated = explanation == GuideType.ButterflyLevelTarget && isTargetExplained;
        if (explanation != GuideType.None && !isRepeated && Tutorials.CanInitUserGuide(explanation))
        {
            isTargetExplained = true;
            Tutorials.InitUserGuide(explanation);
            yield return Wait.Until(() => Tutorials.GuideTypeStatus != explanation);
        }
        ShowWordTutorial();
    }

    /// <summary>Asks the player to swipe the next word, if the tutorial has one.</summary>
    private void ShowWordTutorial()
    {
        if (CanInitFirstWord("default")) Tutorials.InitUserGuide(FoundWordsCount() > 0 ? GuideType.SecondWord : WordTutorial);
    }

    /// <summary>Pauses the animation to explain that a caught butterfly reveals letters. The letters revealed by the first butterfly are highlighted.</summary>
    private IEnumerator<Wait> ExplainChain(List<Catch> chain)
    {
        if (!Tutorials.CanInitUserGuide(GuideType.CatchButterfly)) yield break;
        CatchButterflyGuide.Letters = [.. chain[0].RevealedSpots.Select(spot => cellsBySpot[spot].Node)];
        Tutorials.InitUserGuide(GuideType.CatchButterfly);
        yield return Wait.Until(() => Tutorials.GuideTypeStatus != GuideType.CatchButterfly);
    }
}

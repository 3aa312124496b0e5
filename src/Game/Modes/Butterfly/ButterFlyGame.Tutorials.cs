using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// This part contains the tutorials of the first four levels. They explain how to swipe words, what moves are, and how a caught butterfly reveals others.
public partial class ButterFlyGame
{
    private bool isTargetExplained;

    /// <summary>The tutorial of the current level; null if it has none, or if the player has finished it.</summary>
    private static LevelTutorial? PendingTutorial
    {
        get
        {
            // Other modes don't set ButterFlyLevelIndex. There, it is still the index of a level in the gardens.
            if (!Mode.GivesButterflyTutorials) return null;
            LevelTutorial? tutorial = Level.ButterFlyLevelIndex switch
            {
                FirstWordLevel => new(PrefKeys.NoviceGuidance_ButteflyLevelGuide0, ["SHOW", "HOW"]),
                MovesLevel => new(PrefKeys.NoviceGuidance_ReduceMoves, ["CAT"]),
                ChainLevel => new(PrefKeys.NoviceGuidance_ButteflyLevelGuide4, ["HALVE", "HAVE"]),
                _ => null,
            };
            return tutorial is null || UPlayerPrefs.GetBool(tutorial.FinishedKey, false) ? null : tutorial;
        }
    }

    /// <summary>Whether this level still has to explain that a caught butterfly can reveal other butterflies.</summary>
    private static bool IsFirstChain => Level.ButterFlyLevelIndex == ChainLevel && PendingTutorial is not null;

    /// <summary>The type of the tutorial that asks the player to swipe the level's first word.</summary>
    public static GuideType WordTutorial => IsFirstChain ? GuideType.CatchButterfly2 : GuideType.FirstWord;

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
        var requestedWord = tutorial.Words.Select(FindWord).FirstOrDefault(static word => word is not null);
        var isUseful = requestedWord is not null && CountButterflies(requestedWord) > 0;
        var chosenWord = isUseful ? requestedWord : wordsLeft.MaxBy(CountButterflies);
        return chosenWord?.Answer ?? "";

        Word? FindWord(string answer) => wordsLeft.Find(word => word.Answer == answer);
        static int CountButterflies(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);
    }

    public override bool CheckAnswer(string word)
    {
        var requestedWord = Wheel.GetFixedAnswer();
        if (!base.CheckAnswer(word)) return false;
        var report = (Level.ButterFlyLevelIndex, word) switch
        {
            (FirstWordLevel, "SHOW") => "ButterflyFinishShow",
            (FirstWordLevel, "HOW") => "ButterflyFinishHow",
            (ChainLevel, "HALVE") => "FinishButterflyHint",
            _ => null,
        };
        if (word == requestedWord && report is not null) ReportDataManager.ButterflyGuideEvent(report);
        Wheel.SetFixedAnswer("");
        return true;
    }

    /// <summary>Called when a tutorial closes. If the level has ended, stores that its tutorial is finished.</summary>
    public override void CloseUserGuide()
    {
        if (isLevelFinish && PendingTutorial is { } tutorial) UPlayerPrefs.SetBool(tutorial.FinishedKey, true);
    }

    /// <summary>Does nothing, because the tutorial only continues when the butterflies have landed. See <see cref="ContinueLevelTutorial"/>.</summary>
    protected override void ContinueTutorial() { }

    private void ContinueLevelTutorial()
    {
        if (PendingTutorial is not null) StartCoroutine(ShowNextTutorial());
    }

    /// <summary>Explains what has just happened on the board, and then asks the player to swipe the next word.</summary>
    private IEnumerator<Wait> ShowNextTutorial()
    {
        var tutorial = Level.ButterFlyLevelIndex switch
        {
            FirstWordLevel when !isTargetExplained => GuideType.ButterflyLevelTarget,
            MovesLevel => GuideType.ReduceMoves,
            _ => GuideType.None,
        };
        if (tutorial != GuideType.None && Tutorials.CanInitUserGuide(tutorial))
        {
            isTargetExplained = true;
            Tutorials.InitUserGuide(tutorial);
            yield return Wait.Until(() => Tutorials.GuideTypeStatus != tutorial);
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

    /// <summary>The tutorial of one of the first levels.</summary>
    /// <param name="FinishedKey">The key under which the game stores that the player has finished the tutorial.</param>
    /// <param name="Words">The words that the player is asked to swipe, in this order.</param>
    private sealed record LevelTutorial(string FinishedKey, string[] Words);
}

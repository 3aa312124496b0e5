using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// This part contains the tutorials of the first four levels. They explain how to swipe words, what moves are, and how a caught butterfly reveals others.
public partial class ButterFlyGame
{
    private bool isTargetExplained;

    /// <summary>The words that the player is asked to swipe in this level, in this order.</summary>
    private static string[] RequestedWords => Level.ButterFlyLevelIndex switch
    {
        FirstWordLevel => ["SHOW", "HOW"],
        MovesLevel => ["CAT"],
        ChainLevel => ["HALVE", "HAVE"],
        _ => [],
    };

    /// <summary>The key under which the game stores that the level's tutorial is finished; null if the level has no tutorial.</summary>
    private static string? TutorialKey
    {
        get
        {
            // Other modes don't set ButterFlyLevelIndex. There, it is still the index of a level in the gardens.
            if (!Mode.GivesButterflyTutorials) return null;
            return Level.ButterFlyLevelIndex switch
            {
                FirstWordLevel => PrefKeys.NoviceGuidance_ButteflyLevelGuide0,
                MovesLevel => PrefKeys.NoviceGuidance_ReduceMoves,
                ChainLevel => PrefKeys.NoviceGuidance_ButteflyLevelGuide4,
                _ => null,
            };
        }
    }

    private static bool IsTutorialFinished => TutorialKey is not { } key || UPlayerPrefs.GetBool(key, false);

    /// <summary>Whether this level still has to explain that a caught butterfly can reveal other butterflies.</summary>
    private static bool IsFirstChain => Level.ButterFlyLevelIndex == ChainLevel && !IsTutorialFinished;

    /// <summary>The type of the tutorial that asks the player to swipe the level's first word.</summary>
    public static GuideType WordTutorial => IsFirstChain ? GuideType.CatchButterfly2 : GuideType.FirstWord;

    /// <summary>Whether the tutorial still has a word that the player should swipe.</summary>
    public override bool CanInitFirstWord(string fromWhere) => !IsTutorialFinished && FindAnUnSolvedAnswer() != "";

    /// <summary>
    /// Returns the next word that the tutorial asks for. If no butterfly sits on this word, returns the word with the most butterflies instead, so that the
    /// player doesn't waste a move.
    /// </summary>
    public override string FindAnUnSolvedAnswer()
    {
        if (IsTutorialFinished) return base.FindAnUnSolvedAnswer();
        if (FoundWordsCount() >= RequestedWords.Length) return "";
        var wordsLeft = GetUnFinishWord();
        var nextAnswer = RequestedWords.FirstOrDefault(answer => wordsLeft.Exists(word => word.Answer == answer));
        var requestedWord = wordsLeft.Find(word => word.Answer == nextAnswer);
        var isUseful = requestedWord is not null && CountButterflies(requestedWord) > 0;
        var chosenWord = isUseful ? requestedWord : wordsLeft.MaxBy(CountButterflies);
        return chosenWord?.Answer ?? "";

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
        if (isLevelFinish && TutorialKey is { } key) UPlayerPrefs.SetBool(key, true);
    }

    /// <summary>Does nothing, because the tutorial only continues when the butterflies have landed. See <see cref="ContinueLevelTutorial"/>.</summary>
    protected override void ContinueTutorial() { }

    private void ContinueLevelTutorial()
    {
        if (!IsTutorialFinished) StartCoroutine(ShowNextTutorial());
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
}

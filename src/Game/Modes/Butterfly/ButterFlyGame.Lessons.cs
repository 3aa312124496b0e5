using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// The lessons of the first four levels: how to swipe, what moves are, and how one catch leads to the next. The board and the cell of each spot are in
// ButterFlyGame.cs.
public partial class ButterFlyGame
{
    private bool isTargetExplained;

    /// <summary>The words that the lessons ask for in this level, in this order.</summary>
    private static string[] RequestedWords => Level.ButterFlyLevelIndex switch
    {
        FirstWordLevel => ["SHOW", "HOW"],
        MovesLevel => ["CAT"],
        ChainLevel => ["HALVE", "HAVE"],
        _ => [],
    };

    /// <summary>The preference that records whether the level's lesson is finished; null in levels without a lesson.</summary>
    private static string? LessonKey
    {
        get
        {
            // Other modes don't update the level's index, so it still belongs to a level of the gardens.
            if (!Mode.GivesButterflyLessons) return null;
            return Level.ButterFlyLevelIndex switch
            {
                FirstWordLevel => PrefKeys.NoviceGuidance_ButteflyLevelGuide0,
                MovesLevel => PrefKeys.NoviceGuidance_ReduceMoves,
                ChainLevel => PrefKeys.NoviceGuidance_ButteflyLevelGuide4,
                _ => null,
            };
        }
    }

    private static bool IsLessonFinished => LessonKey is not { } key || UPlayerPrefs.GetBool(key, false);

    /// <summary>Whether the level still has to explain that a caught butterfly can reveal others.</summary>
    private static bool IsFirstChain => Level.ButterFlyLevelIndex == ChainLevel && !IsLessonFinished;

    /// <summary>The type of lesson that asks for the level's first word.</summary>
    public static GuideType WordLesson => IsFirstChain ? GuideType.CatchButterfly2 : GuideType.FirstWord;

    /// <summary>Whether the lesson still asks for words.</summary>
    public override bool CanInitFirstWord(string fromWhere) => !IsLessonFinished && FindAnUnSolvedAnswer() != "";

    /// <summary>
    /// Returns the next word that the lesson asks for. If no butterfly sits on it, this is the word with the most butterflies instead, so that
    /// the lesson doesn't waste a move that the player needs to win.
    /// </summary>
    public override string FindAnUnSolvedAnswer()
    {
        if (IsLessonFinished) return base.FindAnUnSolvedAnswer();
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

    /// <summary>Records that the lesson is finished, if the level has ended.</summary>
    public override void CloseUserGuide()
    {
        if (isLevelFinish && LessonKey is { } key) UPlayerPrefs.SetBool(key, true);
    }

    /// <summary>Does nothing: the lesson continues in <see cref="ContinueLevelLesson"/>, when the butterflies have landed.</summary>
    protected override void ContinueLesson() { }

    private void ContinueLevelLesson()
    {
        if (!IsLessonFinished) StartCoroutine(ShowNextLesson());
    }

    /// <summary>Explains what has just happened, and then asks for the next word.</summary>
    private IEnumerator<Wait> ShowNextLesson()
    {
        var lesson = Level.ButterFlyLevelIndex switch
        {
            FirstWordLevel when !isTargetExplained => GuideType.ButterflyLevelTarget,
            MovesLevel => GuideType.ReduceMoves,
            _ => GuideType.None,
        };
        if (lesson != GuideType.None && Lessons.CanInitUserGuide(lesson))
        {
            isTargetExplained = true;
            Lessons.InitUserGuide(lesson);
            yield return Wait.Until(() => Lessons.GuideTypeStatus != lesson);
        }
        ShowWordLesson();
    }

    /// <summary>Asks for the next word, if the lesson has one.</summary>
    private void ShowWordLesson()
    {
        if (CanInitFirstWord("default")) Lessons.InitUserGuide(FoundWordsCount() > 0 ? GuideType.SecondWord : WordLesson);
    }

    /// <summary>Interrupts the animation of a chain to explain it. The letters that the first butterfly has revealed are highlighted.</summary>
    private IEnumerator<Wait> ExplainChain(List<Catch> chain)
    {
        if (!Lessons.CanInitUserGuide(GuideType.CatchButterfly)) yield break;
        CatchButterflyGuide.Letters = [.. chain[0].RevealedSpots.Select(spot => cellsBySpot[spot].Node)];
        Lessons.InitUserGuide(GuideType.CatchButterfly);
        yield return Wait.Until(() => Lessons.GuideTypeStatus != GuideType.CatchButterfly);
    }
}

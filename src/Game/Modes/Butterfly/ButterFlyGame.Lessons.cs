using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// This part contains the lessons of the first four levels. They explain how to swipe words, what moves are, and how a caught butterfly reveals others.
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

    /// <summary>The key under which the game stores that the level's lesson is finished; null if the level has no lesson.</summary>
    private static string? LessonKey
    {
        get
        {
            // In other modes, the level index below is out of date. It would still be that of a level in the gardens.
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

    /// <summary>Whether this level still has to explain that a caught butterfly can reveal other butterflies.</summary>
    private static bool IsFirstChain => Level.ButterFlyLevelIndex == ChainLevel && !IsLessonFinished;

    /// <summary>The type of the lesson that asks the player to swipe the level's first word.</summary>
    public static GuideType WordLesson => IsFirstChain ? GuideType.CatchButterfly2 : GuideType.FirstWord;

    /// <summary>Whether the lesson still has a word that the player should swipe.</summary>
    public override bool CanInitFirstWord(string fromWhere) => !IsLessonFinished && FindAnUnSolvedAnswer() != "";

    /// <summary>
    /// Returns the next word that the lesson asks for. If no butterfly sits on this word, returns the word with the most butterflies instead. Otherwise the
    /// player would waste a move.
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

    /// <summary>Called when a lesson closes. If the level has ended, stores that its lesson is finished.</summary>
    public override void CloseUserGuide()
    {
        if (isLevelFinish && LessonKey is { } key) UPlayerPrefs.SetBool(key, true);
    }

    /// <summary>Does nothing, because the lesson only continues when the butterflies have landed. See <see cref="ContinueLevelLesson"/>.</summary>
    protected override void ContinueLesson() { }

    private void ContinueLevelLesson()
    {
        if (!IsLessonFinished) StartCoroutine(ShowNextLesson());
    }

    /// <summary>Explains what has just happened on the board, and then asks the player to swipe the next word.</summary>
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

    /// <summary>Asks the player to swipe the next word, if the lesson has one.</summary>
    private void ShowWordLesson()
    {
        if (CanInitFirstWord("default")) Lessons.InitUserGuide(FoundWordsCount() > 0 ? GuideType.SecondWord : WordLesson);
    }

    /// <summary>Pauses the animation to explain that a caught butterfly reveals letters. The letters revealed by the first butterfly are highlighted.</summary>
    private IEnumerator<Wait> ExplainChain(List<Catch> chain)
    {
        if (!Lessons.CanInitUserGuide(GuideType.CatchButterfly)) yield break;
        CatchButterflyGuide.Letters = [.. chain[0].RevealedSpots.Select(spot => cellsBySpot[spot].Node)];
        Lessons.InitUserGuide(GuideType.CatchButterfly);
        yield return Wait.Until(() => Lessons.GuideTypeStatus != GuideType.CatchButterfly);
    }
}

using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// The first four levels teach the mode: to swipe, what moves are, and how one catch leads to the next.
public partial class ButterFlyGame
{
    private bool targetExplained;

    /// <summary>What the level asks for, in this order.</summary>
    private static string[] Asked => Level.ButterFlyLevelIndex switch
    {
        FirstWordLevel => ["SHOW", "HOW"],
        MovesLevel => ["CAT"],
        ChainLevel => ["HALVE", "HAVE"],
        _ => [],
    };

    /// <summary>None where nothing is explained, whatever level of the gardens was played last.</summary>
    private static string? GuideKey => Level.ButterFlyLevelIndex switch
    {
        _ when !Mode.GivesButterflyLessons => null,
        FirstWordLevel => PrefKeys.NoviceGuidance_ButteflyLevelGuide0,
        MovesLevel => PrefKeys.NoviceGuidance_ReduceMoves,
        ChainLevel => PrefKeys.NoviceGuidance_ButteflyLevelGuide4,
        _ => null,
    };

    private static bool IsTaught => GuideKey is not { } key || UPlayerPrefs.GetBool(key, false);

    /// <summary>Whether the next catch is the first that shows how it leads to others.</summary>
    private static bool IsFirstChain => Level.ButterFlyLevelIndex == ChainLevel && !IsTaught;

    /// <summary>How the level asks for a word.</summary>
    public static GuideType WordLesson => IsFirstChain ? GuideType.CatchButterfly2 : GuideType.FirstWord;

    /// <summary>Whether words are still asked for.</summary>
    public override bool CanInitFirstWord(string fromWhere) => !IsTaught && FindAnUnSolvedAnswer() != "";

    /// <summary>The next word that the level asks for, or a better one: no lesson may cost the move that wins.</summary>
    public override string FindAnUnSolvedAnswer()
    {
        if (IsTaught) return base.FindAnUnSolvedAnswer();
        if (FoundWordsCount() >= Asked.Length) return "";
        var left = GetUnFinishWord();
        var asked = Asked.Select(answer => left.Find(word => word.answer == answer)).FirstOrDefault(static word => word is not null);
        return (asked is not null && Sitting(asked) > 0 ? asked : left.MaxBy(Sitting))?.answer ?? "";

        static int Sitting(Word word) => word.cellList.Count(static cell => cell.butterFly is not null);
    }

    public override bool CheckAnswer(string word)
    {
        var asked = _pan.GetFixedAnswer();
        if (!base.CheckAnswer(word)) return false;
        // Only these have reports of their own.
        var report = (Level.ButterFlyLevelIndex, word) switch
        {
            (FirstWordLevel, "SHOW") => "ButterflyFinishShow",
            (FirstWordLevel, "HOW") => "ButterflyFinishHow",
            (ChainLevel, "HALVE") => "FinishButterflyHint",
            _ => null,
        };
        if (word == asked && report is not null) ReportDataManager.ButterflyGuideEvent(report);
        _pan.SetFixedAnswer("");
        return true;
    }

    /// <summary>The level is won, so its lesson is over.</summary>
    public override void CloseUserGuide()
    {
        if (isLevelFinish && GuideKey is { } key) UPlayerPrefs.SetBool(key, true);
    }

    /// <summary>Lessons about words wait until butterflies have landed.</summary>
    protected override void ContinueLesson() { }

    private void GoOnTeachingNow()
    {
        if (!IsTaught) StartCoroutine(GoOnTeachingCor());
    }

    /// <summary>First what has just happened is explained, then the next word is asked for.</summary>
    private IEnumerator<Wait> GoOnTeachingCor()
    {
        var lesson = Level.ButterFlyLevelIndex switch
        {
            FirstWordLevel when !targetExplained => GuideType.ButterflyLevelTarget,
            MovesLevel => GuideType.ReduceMoves,
            _ => GuideType.None,
        };
        if (lesson != GuideType.None && _userguid.CanInitUserGuide(lesson))
        {
            targetExplained = true;
            _userguid.InitUserGuide(lesson);
            yield return Wait.Until(() => _userguid.GuideTypeStatus != lesson);
        }
        Teach();
    }

    private void Teach()
    {
        if (CanInitFirstWord("default")) _userguid.InitUserGuide(FoundWordsCount() > 0 ? GuideType.SecondWord : WordLesson);
    }

    /// <summary>The race stops for a moment, and the letters that the first butterfly has shown are in the light.</summary>
    private IEnumerator<Wait> ExplainChain(List<Catch> race)
    {
        if (!_userguid.CanInitUserGuide(GuideType.CatchButterfly)) yield break;
        CatchButterflyGuide.Letters = [.. race[0].RevealedSpots.Select(patch => cells[patch].Node)];
        _userguid.InitUserGuide(GuideType.CatchButterfly);
        yield return Wait.Until(() => _userguid.GuideTypeStatus != GuideType.CatchButterfly);
    }
}

namespace Quillet.Desktop.Robots;

/// <summary>Plays the first levels like a new player, and some later levels that have tutorials. Takes screenshots of all tutorials.</summary>
internal class TutorialsRobot : LevelRobot
{
    /// <summary>How many levels at the beginning have a tutorial.</summary>
    private const int FirstTutorialLevels = 5;

    private const int AdTutorialLevel = 10;

    /// <summary>Whether the robot should swipe a bonus word now, which starts the tutorial about bonus words.</summary>
    private static bool NeedsBonusWord => Player.LevelData.CurrentAbsLevel >= FirstTutorialLevels && !Player.PlayerData.Unlocked_ExtraWord;

    /// <summary>How long the robot waits before each word, in seconds. In this time, a tutorial or a dialog may open by itself.</summary>
    protected virtual float PauseBeforeWord => 2.5f;

    /// <summary>How long the robot reads the text of a tutorial, in seconds.</summary>
    protected virtual float ReadingDuration => 0;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        for (var level = 1; level <= FirstTutorialLevels; level++) yield return Wait.For(PlayLevel(isLast: level == FirstTutorialLevels));
        // The tutorial about ads only opens if the player has already seen an ad between levels.
        Player.AdData.HasSeenInterstitial = true;
        foreach (var level in (int[])[AdTutorialLevel, FindFirstCoinLevel(), DueTutorial.FirstMultiHintLevel])
        {
            TestLevel.Open($"{level}");
            yield return Wait.For(Expect($"level {level}", () => Player.LevelData.CurrentAbsLevel == level && HasLevelAppeared()));
            yield return Wait.For(PlayLevel(isLast: true));
        }
        CheckTutorials(Player.GuideData);
    }

    private void CheckTutorials(GuideData shown)
    {
        PrefData<bool>[] tutorials =
            [shown.ShuffleAndHint, shown.SpecificHint, shown.Bonus, shown.ChallengeWord, shown.MultiHint, shown.RemoveAds];
        var missing = Array.FindIndex(tutorials, static tutorial => !tutorial.Value);
        if (missing >= 0) Fail($"tutorial {missing + 1} of {tutorials.Length} was never shown");
    }

    /// <summary>Returns the first level with a word that gives coins when it is found.</summary>
    private static int FindFirstCoinLevel()
    {
        for (var level = 1; ; level++)
        {
            var (world, subWorld, index) = LevelPositions.FromNumber(level);
            var words = LevelAssetLoadUtils.GetSubWorld(world, subWorld).GetGameLevel(index)!.PlacedWords;
            if (words.Any(static word => word.isAloneWord)) return level;
        }
    }

    protected IEnumerator<Wait> PlayLevel(bool isLast)
    {
        yield return Wait.For(Expect("a level", HasLevelAppeared));
        var game = CurrentGame!;
        Print($"level {Player.LevelData.CurrentAbsLevel}");
        while (!game.IsGameFinish())
        {
            yield return Wait.Seconds(PauseBeforeWord);
            yield return Wait.For(FollowTutorials());
            yield return Wait.For(Expect("a free letter wheel", () => CanSwipe() || FindNodeToTap() is not null || game.IsGameFinish()));
            if (FindNodeToTap() is not null) continue;
            var word = game.FindAnUnSolvedAnswer();
            if (NeedsBonusWord && FindBonusWord(game) is { } bonusWord) word = bonusWord;
            if (word != "") yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word)));
        }
        if (Tutorial.GuideTypeStatus != UserGuid.GuideType.None) yield return Wait.Frame;
        yield return Wait.For(FinishLevel(isLast));
    }

    /// <summary>Taps what tutorials and dialogs point to, until the player only has to swipe a word.</summary>
    private IEnumerator<Wait> FollowTutorials()
    {
        while (FindNodeToTap() is { } node)
        {
            yield return Wait.For(TakeTutorialScreenshot());
            Print($"  {GetTutorialName()}");
            if (ReadingDuration > 0) yield return Wait.Seconds(ReadingDuration);
            yield return Wait.For(Tap(node, pause: 1.5f));
        }
        if (Tutorial.GuideTypeStatus == UserGuid.GuideType.None) yield break;
        Print($"  {GetTutorialName()}");
        yield return Wait.For(Expect("the hand that shows the word", static () => Tutorial.Node.FindDeep("Hand") is { Alpha: > 0.99f }));
        yield return Wait.For(TakeTutorialScreenshot());
    }

    protected virtual IEnumerator<Wait> TakeTutorialScreenshot() => TakeScreenshot(GetTutorialName());

    /// <summary>Returns a bonus word that consists of three different letters, or null if there is none.</summary>
    private static string? FindBonusWord(BaseGame game)
    {
        var letters = game.Wheel.panLettersList.ConvertAll(static letter => letter.Letter);
        var words =
            from first in letters
            from second in letters
            from third in letters
            where first != second && second != third && third != first
            select first + second + third;
        return words.FirstOrDefault(word => Player.BonusData.IsExitInBonusWords(word) && !game.wordList.Exists(answer => answer.Answer == word));
    }

    private static string GetTutorialName() => CurrentDialog is { } dialog ? $"{dialog.dialogType}" : $"{Tutorial.GuideTypeStatus}";
}

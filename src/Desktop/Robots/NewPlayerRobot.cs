using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>Plays like a new player, and takes screenshots of all tutorials.</summary>
/// <param name="minutes">How long to play, with a screenshot every twenty seconds. If empty, the robot stops after the last tutorial.</param>
internal sealed class NewPlayerRobot(string minutes) : LevelRobot
{
    /// <summary>How many levels at the beginning have a tutorial.</summary>
    private const int TutorialLevels = 5;

    private const int AdTutorialLevel = 10;

    /// <summary>The time between two screenshots if the robot plays for a number of minutes. In seconds.</summary>
    private const float ScreenshotInterval = 20;

    private readonly float duration = float.TryParse(minutes, CultureInfo.InvariantCulture, out var number) ? number * 60 : 0;

    private bool HasTimeLimit => duration > 0;

    protected override IEnumerator<Wait> Play()
    {
        if (HasTimeLimit)
        {
            Stage.Persistent.StartCoroutine(FilmUntilEnd());
            yield return Wait.For(PlayEndlessly());
        }
        yield return Wait.For(EnterNewestLevel());
        for (var level = 1; level <= TutorialLevels; level++) yield return Wait.For(PlayLevel(isLast: level == TutorialLevels));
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

    private void CheckTutorials(GuideData guides)
    {
        PrefData<bool>[] tutorials = [guides.ShuffleAndHint, guides.SpecificHint, guides.Bonus, guides.ChallengeWord, guides.MultiHint, guides.RemoveAds];
        var missing = Array.FindIndex(tutorials, static tutorial => !tutorial.Value);
        if (missing >= 0) Fail($"lesson {missing + 1} of {tutorials.Length} was never given");
    }

    /// <summary>Plays until the game is closed. Opens the map after every fifth level.</summary>
    private IEnumerator<Wait> PlayEndlessly()
    {
        for (var level = 1; ; level++)
        {
            yield return Wait.For(EnterNewestLevel());
            yield return Wait.For(PlayLevel(isLast: false));
            if (level % TutorialLevels == 0) yield return Wait.For(VisitMap());
        }
    }

    /// <summary>Takes screenshots at regular intervals, and closes the game when the time is up.</summary>
    private IEnumerator<Wait> FilmUntilEnd()
    {
        for (var time = ScreenshotInterval; time <= duration; time += ScreenshotInterval)
        {
            yield return Wait.Until(() => Stage.Clock.Time >= time);
            yield return Wait.For(TakeScreenshot($"{(int)time / 60}m{(int)time % 60:00}"));
        }
        Stage.Quit();
    }

    private IEnumerator<Wait> VisitMap()
    {
        yield return Wait.For(EnterNewestLevel());
        // The first Escape may only close a dialog. Repeat it until the settings are open, which contain the button to the map.
        do
        {
            yield return Wait.For(Press(Key.Escape, pause: 1));
        }
        while (Stage.Persistent.FindDeep("BottomButton") is null);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep("BottomButton")!));
        yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null && !IsCurtainClosed));
        yield return Wait.Seconds(6);
    }

    /// <summary>Returns the first level with a word that gives coins when it is found.</summary>
    private static int FindFirstCoinLevel()
    {
        for (var level = 1; ; level++)
        {
            var (world, subWorld, index) = LevelData.FromAbsoluteLevel(level);
            if (LevelAssetLoadUtils.GetSubWorld(world, subWorld).GetGameLevel(index)!.PlacedWords.Any(static answer => answer.isAloneWord)) return level;
        }
    }

    private IEnumerator<Wait> PlayLevel(bool isLast)
    {
        yield return Wait.For(Expect("a level", HasLevelAppeared));
        var game = CurrentGame!;
        Print($"level {Player.LevelData.CurrentAbsLevel}");
        while (!game.IsGameFinish())
        {
            // Wait, because a tutorial or a dialog may open by itself.
            yield return Wait.Seconds(HasTimeLimit ? 4 : 2.5f);
            yield return Wait.For(FollowTutorials());
            yield return Wait.For(Expect("a free wheel", () => CanSwipe() || FindNodeToTap() is not null || game.IsGameFinish()));
            if (FindNodeToTap() is not null) continue;
            var word = (NeedsBonusWord ? FindBonusWord(game) : null) ?? game.FindAnUnSolvedAnswer();
            if (word != "") yield return Wait.For(Swipe(GetSwipePath(game.Wheel, word)));
        }
        if (Guide.GuideTypeStatus != UserGuid.GuideType.None) yield return Wait.Frame;
        yield return Wait.For(FinishLevel(isLast));
        if (HasTimeLimit && TestAdLibrary.IsShowing) yield return Wait.For(WatchAd());
    }

    private IEnumerator<Wait> WatchAd()
    {
        Print("  an ad");
        yield return Wait.For(TakeScreenshot("ad"));
        yield return Wait.Seconds(5);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep("Close")!));
    }

    /// <summary>Taps what tutorials and dialogs point to, until the player only has to swipe a word.</summary>
    private IEnumerator<Wait> FollowTutorials()
    {
        while (FindNodeToTap() is { } guidedNode)
        {
            if (!HasTimeLimit) yield return Wait.For(TakeScreenshot(GetTutorialName()));
            Print($"  {GetTutorialName()}");
            // Wait as long as a player needs to read the text.
            if (HasTimeLimit) yield return Wait.Seconds(2.5f);
            yield return Wait.For(Tap(guidedNode, pause: 1.5f));
        }
        if (Guide.GuideTypeStatus == UserGuid.GuideType.None) yield break;
        Print($"  {GetTutorialName()}");
        yield return Wait.For(Expect("the hand that shows the word", static () => Guide.Node.FindDeep("Hand") is { Alpha: > 0.99f }));
        if (!HasTimeLimit) yield return Wait.For(TakeScreenshot(GetTutorialName()));
    }

    /// <summary>Whether the robot should swipe a bonus word now, which starts the tutorial about bonus words.</summary>
    private static bool NeedsBonusWord => Player.LevelData.CurrentAbsLevel >= TutorialLevels && !Player.PlayerData.Unlocked_ExtraWord;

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

    private static string GetTutorialName() => CurrentDialog is { } dialog ? $"{dialog.dialogType}" : $"{Guide.GuideTypeStatus}";
}

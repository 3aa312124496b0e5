using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Somebody who never played: does what the lessons ask, with a picture of each. It plays the first five levels and then those
/// that teach something new. With a number it plays on for so many minutes instead, and takes a picture every twenty seconds.
/// </summary>
internal sealed class NewPlayerRobot(string minutes) : LevelRobot
{
    private const int FirstLevels = 5, AdsLevel = 10;
    private const float BetweenPictures = 20;

    private readonly float end = float.TryParse(minutes, CultureInfo.InvariantCulture, out var number) ? number * 60 : 0;

    private bool PlaysOn => end > 0;

    protected override IEnumerator<Wait> Play()
    {
        if (PlaysOn) Stage.Persistent.StartCoroutine(Film());
        else yield return Wait.For(EnterLevel());
        for (var level = 1; PlaysOn; level++)
        {
            // The end of a place leads to the map, and a look around does now and then.
            yield return Wait.For(EnterLevel());
            yield return Wait.For(PlayLevel(last: false));
            if (level % FirstLevels == 0) yield return Wait.For(SeeTheMap());
        }
        for (var level = 1; level <= FirstLevels; level++) yield return Wait.For(PlayLevel(last: level == FirstLevels));
        // Its lesson waits until an ad has come by itself.
        Player.AdData.HasSeenInterstitial = true;
        foreach (var level in (int[])[AdsLevel, FirstCoinLevel(), Pan.MultiHintUnlockLevel])
        {
            TestLevel.Open($"{level}");
            yield return Wait.For(Expect($"level {level}", () => Player.LevelData.CurrentAbsLevel == level && HasLevelAppeared()));
            yield return Wait.For(PlayLevel(last: true));
        }
        var seen = Player.GuideData;
        PrefData<bool>[] lessons = [seen.ShuffleAndHint, seen.SpecificHint, seen.Bonus, seen.ChallengeWord, seen.MultiHint, seen.RemoveAds];
        if (Array.FindIndex(lessons, static lesson => !lesson.Value) is >= 0 and var missed) Fail($"lesson {missed + 1} of {lessons.Length} was never given");
    }

    private IEnumerator<Wait> Film()
    {
        for (var at = BetweenPictures; at <= end; at += BetweenPictures)
        {
            yield return Wait.Until(() => Stage.Clock.Time >= at);
            yield return Wait.For(TakeScreenshot($"{(int)at / 60}m{(int)at % 60:00}"));
        }
        Stage.Quit();
    }

    private IEnumerator<Wait> SeeTheMap()
    {
        yield return Wait.For(EnterLevel());
        // Whatever lies over the level goes first.
        do
        {
            yield return Wait.For(Press(Key.Escape));
            yield return Wait.Seconds(1);
        }
        while (Stage.Persistent.FindDeep("BottomButton") is null);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep("BottomButton")!));
        yield return Wait.For(Expect("the map", static () => MapWorld.main?.currentLevel is not null && !StaticUI.Instance.halloweenMapLoading.Inloading));
        yield return Wait.Seconds(6);
    }

    private static int FirstCoinLevel()
    {
        for (var level = 1; ; level++)
        {
            var (world, subWorld, index) = LevelData.FromAbsoluteLevel(level);
            if (LevelAssetLoadUtils.GetSubWorld(world, subWorld).GetGameLevel(index)!.data.Any(static answer => answer.isAloneWord)) return level;
        }
    }

    private IEnumerator<Wait> PlayLevel(bool last)
    {
        yield return Wait.For(Expect("a level", HasLevelAppeared));
        var game = Master!.gamePtr;
        Print($"level {Player.LevelData.CurrentAbsLevel}");
        while (!game.IsGameFinish())
        {
            // Time to see whether somebody has something to say.
            yield return Wait.Seconds(PlaysOn ? 4 : 2.5f);
            yield return Wait.For(Listen());
            yield return Wait.For(Expect("a free wheel", () => CanSwipe() || FindNodeToTap() is not null || game.IsGameFinish()));
            if (FindNodeToTap() is not null) continue;
            var word = NeedsBonusWord ? BonusWord(game) ?? game.FindAnUnSolvedAnswer() : game.FindAnUnSolvedAnswer();
            if (word != "") yield return Wait.For(Swipe(GetSwipePath(game._pan, word)));
        }
        if (Guide.GuideTypeStatus != UserGuid.GuideType.None) yield return Wait.Frame;
        yield return Wait.For(FinishLevel(last));
        if (!PlaysOn || !TestAdLibrary.IsShowing) yield break;
        Print("  an ad");
        yield return Wait.For(TakeScreenshot("ad"));
        yield return Wait.Seconds(5);
        yield return Wait.For(Tap(Stage.Persistent.FindDeep("Close")!));
    }

    /// <summary>Reads and does what is asked until there is nothing but a word to swipe.</summary>
    private IEnumerator<Wait> Listen()
    {
        while (FindNodeToTap() is { } wanted)
        {
            if (!PlaysOn) yield return Wait.For(TakeScreenshot(Name()));
            Print($"  {Name()}");
            // Time to read.
            if (PlaysOn) yield return Wait.Seconds(2.5f);
            yield return Wait.For(Tap(wanted));
            yield return Wait.Seconds(1.5f);
        }
        if (Guide.GuideTypeStatus == UserGuid.GuideType.None) yield break;
        Print($"  {Name()}");
        yield return Wait.For(Expect("the hand", static () => Guide.Node.FindDeep("Hand") is { Alpha: > 0.99f }));
        if (!PlaysOn) yield return Wait.For(TakeScreenshot(Name()));
    }

    /// <summary>Somebody who found their way about tries a word that isn't in the puzzle, and learns what that brings.</summary>
    private static bool NeedsBonusWord => Player.LevelData.CurrentAbsLevel >= FirstLevels && !Player.PlayerData.Unlocked_ExtraWord;

    private static string? BonusWord(BaseGame game)
    {
        var letters = game._pan.panLettersList.ConvertAll(static letter => letter.letter);
        var words = from one in letters from two in letters from three in letters where one != two && two != three && three != one select one + two + three;
        return words.FirstOrDefault(word => Player.BonusData.IsExitInBonusWords(word) && !game.wordList.Exists(answer => answer.answer == word));
    }

    private static string Name() => DialogController.instance?.current is { } dialog ? $"{dialog.dialogType}" : $"{Guide.GuideTypeStatus}";
}

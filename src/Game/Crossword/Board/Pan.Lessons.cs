using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// Decides which lesson the player sees at the start of a level, and closes lessons when the player swipes. The wheel itself is in Pan.cs.
public sealed partial class Pan
{
    /// <summary>The multi hint is introduced in this level, or in a later one if the player sees another dialog first.</summary>
    public const int MultiHintUnlockLevel = 50;

    // The levels in which the other lessons are given.
    internal const int SpecificHintLessonLevel = 4;
    internal const int ShuffleLessonLevel = 3;
    internal const int FirstRemoveAdsLessonLevel = 10;

    /// <summary>Whether a dialog was open while the letters appeared, such as an offer between two levels.</summary>
    public bool HasShownDialog { get; private set; }

    /// <summary>Whether the player isn't linking letters, and no dialog, lesson or panel is open.</summary>
    public bool IsIdle => !lineDrawer.isDragging && !StaticUI.Instance.IsSceneCovered && !StaticUI.Instance.HasSomethingShow();

    private static bool IsDialogOpen => DialogController.Instance?.Current is not null;
    private static bool SeesAds => Data is { AdData.HasSeenInterstitial: true, PlayerData.IsRemoveAd: false };
    private static bool IsMultiHintNew => !Data.GuideData.MultiHint.Value && !Data.SkillData.MultiHintUnlock;

    /// <summary>Starts the first lesson that is due. Returns whether there was one.</summary>
    public bool CheckUserGuide()
    {
        var mode = PlayMode.Current;
        // The other modes only teach how to swipe words.
        if (!mode.GivesClassicLessons) return board.TryShowWordLesson();
        var level = Data.LevelData.CurrentAbsLevel;
        var seen = Data.GuideData;
        if (level == ShuffleLessonLevel && !seen.ShuffleAndHint.Value) return TryTeach(GuideType.ShuffleAndHint, seen.ShuffleAndHint);
        if (level >= FirstRemoveAdsLessonLevel && SeesAds && !seen.RemoveAds.Value) return TryTeach(GuideType.RemoveAds, seen.RemoveAds);
        if (level == SpecificHintLessonLevel && !seen.SpecificHint.Value) return TryTeach(GuideType.GuideSpecificHint, seen.SpecificHint);
        if (mode.GetWordLesson(board) != GuideType.None) return board.TryShowWordLesson();
        if (mode.OwnLesson is var (lesson, lessonSeen)) return TryTeach(lesson, lessonSeen);
        // If the player has just seen a dialog, the introduction of the multi hint waits for another level.
        if (level >= MultiHintUnlockLevel && IsMultiHintNew && !HasShownDialog) return PresentMultiHint();
        return !seen.HalfHint.Value && Data.SkillData.IsHintHalfTime() && TryTeach(GuideType.HalfHint, seen.HalfHint);
    }

    /// <summary>Shows that a single linked letter isn't a word. It doesn't count as a mistake.</summary>
    public void RejectSingleLetter()
    {
        if (Master is not { } master) return;
        master.gamePtr.WrongAnswer?.Invoke();
        master.gamePtr.TryShowWordLesson();
    }

    /// <summary>Closes the lesson about swiping words as soon as the player links letters.</summary>
    public void CloseWordLesson()
    {
        if (Master is not { } master) return;
        if (PlayMode.Current.GetWordLesson(master.gamePtr) != GuideType.None) master.userGuide?.InitUserGuide(GuideType.None);
    }

    /// <summary>
    /// Runs an action after a delay, and not before the player has finished a stroke and nothing else is open. Use this to show something that
    /// the player hasn't asked for. If the level ends first, the action is dropped.
    /// </summary>
    public void RunWhenIdle(float seconds, Action action) => StartCoroutine(WaitAndRun(seconds, action));

    private IEnumerator<Wait> WaitAndRun(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        yield return Wait.Until(() => IsIdle || board.IsGameFinish());
        if (!board.IsGameFinish()) action();
    }

    /// <summary>Starts a lesson and marks it as seen, unless it can't be given now. Returns whether it was started.</summary>
    private static bool TryTeach(GuideType lesson, PrefData<bool> seen)
    {
        if (Master?.userGuide is not { } lessons || !lessons.CanInitUserGuide(lesson)) return false;
        seen.Value = true;
        if (lesson == GuideType.GuideSpecificHint) GiveSpecificHint();
        lessons.InitUserGuide(lesson);
        return true;
    }

    private static void GiveSpecificHint()
    {
        Data.SkillData.AddSpecificHintCount(1);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidReward, 0, 1, 0, 0);
    }

    /// <summary>
    /// Opens the dialog that introduces the multi hint. Closing the dialog starts the lesson, which gives the player the first multi hints.
    /// </summary>
    private static bool PresentMultiHint()
    {
        DialogController.Instance?.ShowDialog(DialogType.MultiHintGuideDialog, DialogShow.REPLACE_CURRENT);
        return true;
    }
}

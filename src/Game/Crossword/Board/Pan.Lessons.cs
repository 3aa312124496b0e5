using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// What new players are taught at the wheel.
public sealed partial class Pan
{
    /// <summary>The multi hint is presented in the first level from here on.</summary>
    public const int MultiHintUnlockLevel = 50;

    /// <summary>Starts the lesson that is due, at most one, and answers whether there is one.</summary>
    public bool CheckUserGuide()
    {
        var mode = PlayMode.Current;
        // Others teach at most how their words are swiped.
        if (!mode.GivesClassicLessons) return _gamePtr.TryShowWordLesson();
        var (level, seen) = (Data.LevelData.CurrentAbsLevel, Data.GuideData);
        if (level == 3 && !seen.ShuffleAndHint.Value) return Teach(GuideType.ShuffleAndHint, seen.ShuffleAndHint);
        if (level >= 10 && Data is { AdData.HasSeenInterstitial: true, PlayerData.IsRemoveAd: false } && !seen.RemoveAds.Value)
            return Teach(GuideType.RemoveAds, seen.RemoveAds);
        if (level == 4 && !seen.SpecificHint.Value) return Teach(GuideType.GuideSpecificHint, seen.SpecificHint);
        if (mode.GetWordLesson(_gamePtr) != GuideType.None) return _gamePtr.TryShowWordLesson();
        if (mode.OwnLesson is var (lesson, marked)) return Teach(lesson, marked);
        // It waits for another level where somebody has just had something else to read.
        if (level >= MultiHintUnlockLevel && !seen.MultiHint.Value && !Data.SkillData.MultiHintUnlock && !HasShownDialog) return PresentMultiHint();
        return !seen.HalfHint.Value && Data.SkillData.IsHintHalfTime() && Teach(GuideType.HalfHint, seen.HalfHint);
    }

    /// <summary>One letter alone is no word.</summary>
    public void RejectSingleLetter()
    {
        if (Master is not { } master) return;
        master.gamePtr.WrongAnswer?.Invoke();
        master.gamePtr.TryShowWordLesson();
    }

    /// <summary>Whoever begins to link needs no hand that shows how.</summary>
    public void CloseWordLesson()
    {
        if (Master is { } master && PlayMode.Current.GetWordLesson(master.gamePtr) != GuideType.None) master.userGuide?.InitUserGuide(GuideType.None);
    }

    /// <summary>
    /// For what asks for the player's eye by itself: it comes after so many seconds, but neither into a stroke nor over something
    /// else that asks for it.
    /// </summary>
    public void RunWhenIdle(float seconds, Action call) => StartCoroutine(CallWhenFree(seconds, call));

    private IEnumerator<Wait> CallWhenFree(float seconds, Action call)
    {
        yield return Wait.Seconds(seconds);
        yield return Wait.Until(() => IsIdle || _gamePtr.IsGameFinish());
        if (!_gamePtr.IsGameFinish()) call();
    }

    /// <summary>Nothing is being linked, and nothing else asks for the player's eye.</summary>
    public bool IsIdle => !lineDrawer.isDragging && !StaticUI.Instance.IsSceneCovered && !StaticUI.Instance.HasSomethingShow();

    /// <summary>Whether something has spoken to the player while the letters came, such as an offer on the way to this level.</summary>
    public bool HasShownDialog { get; private set; }
    private static bool IsSpokenTo => DialogController.instance?.current is not null;

    /// <summary>A lesson that can't be given yet is not marked as seen.</summary>
    private static bool Teach(GuideType lesson, PrefData<bool> seen)
    {
        if (Master?.userGuide is not { } guide || !guide.CanInitUserGuide(lesson)) return false;
        seen.Value = true;
        if (lesson == GuideType.GuideSpecificHint) GiveSpecificHint();
        guide.InitUserGuide(lesson);
        return true;
    }

    private static void GiveSpecificHint()
    {
        Data.SkillData.AddSpecificHintCount(1);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidReward, 0, 1, 0, 0);
    }

    /// <summary>Its lesson, which also hands it out, follows when the dialog closes.</summary>
    private static bool PresentMultiHint()
    {
        DialogController.instance?.ShowDialog(DialogType.MultiHintGuideDialog, DialogShow.REPLACE_CURRENT);
        return true;
    }
}

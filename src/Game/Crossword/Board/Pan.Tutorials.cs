using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

// The tutorials of the letter wheel: starts one at the beginning of a level, and closes it when the player swipes.
public sealed partial class Pan
{
    /// <summary>The first level in which the multi hint can be introduced.</summary>
    public const int MultiHintUnlockLevel = 50;

    // The levels that teach the specific hint and the shuffle button.
    internal const int SpecificHintTutorialLevel = 4;
    internal const int ShuffleTutorialLevel = 3;
    internal const int FirstRemoveAdsTutorialLevel = 10;

    /// <summary>Whether a dialog, such as an offer, was open while the wheel's letters appeared.</summary>
    public bool HasShownDialog { get; private set; }

    /// <summary>Whether the player isn't swiping, and nothing covers the scene, such as a dialog or a tutorial.</summary>
    public bool IsIdle => !lineDrawer.isDragging && !StaticUI.Instance.IsSceneCovered && !StaticUI.Instance.HasSomethingShow();

    private static bool IsDialogOpen => DialogController.Instance?.Current is not null;
    private static bool SeesAds => Data is { AdData.HasSeenInterstitial: true, PlayerData.IsRemoveAd: false };
    private static bool IsMultiHintNew => !Data.GuideData.MultiHint.Value && !Data.SkillData.MultiHintUnlock;

    /// <summary>Starts the first tutorial that is due in this level. Returns whether there was one.</summary>
    public bool CheckUserGuide()
    {
        var mode = PlayMode.Current;
        // Modes without the classic tutorials only teach how to swipe words.
        if (!mode.GivesClassicTutorials) return board.TryShowWordTutorial();
        var level = Data.LevelData.CurrentAbsLevel;
        var seen = Data.GuideData;
        if (level == ShuffleTutorialLevel && !seen.ShuffleAndHint.Value)
            return TryTeach(GuideType.ShuffleAndHint, seen.ShuffleAndHint);
        if (level >= FirstRemoveAdsTutorialLevel && SeesAds && !seen.RemoveAds.Value)
            return TryTeach(GuideType.RemoveAds, seen.RemoveAds);
        if (level == SpecificHintTutorialLevel && !seen.SpecificHint.Value)
            return TryTeach(GuideType.GuideSpecificHint, seen.SpecificHint);
        if (mode.GetWordTutorial(board) != GuideType.None)
            return board.TryShowWordTutorial();
        if (mode.OwnTutorial is { } ownTutorial)
            return TryTeach(ownTutorial.Type, ownTutorial.Seen);
        // The multi hint isn't introduced directly after another dialog, but in a later level.
        if (level >= MultiHintUnlockLevel && IsMultiHintNew && !HasShownDialog)
            return PresentMultiHint();
        if (!seen.HalfHint.Value && Data.SkillData.IsHintHalfTime())
            return TryTeach(GuideType.HalfHint, seen.HalfHint);
        return false;
    }

    /// <summary>Shows the player that a single letter isn't a word. This doesn't count as a mistake.</summary>
    public void RejectSingleLetter()
    {
        if (Master is not { } master) return;
        master.gamePtr.WrongAnswer?.Invoke();
        master.gamePtr.TryShowWordTutorial();
    }

    /// <summary>Closes the tutorial about swiping words as soon as the player links letters.</summary>
    public void CloseWordTutorial()
    {
        if (Master is not { } master) return;
        if (PlayMode.Current.GetWordTutorial(master.gamePtr) != GuideType.None) master.userGuide?.InitUserGuide(GuideType.None);
    }

    /// <summary>
    /// Runs an action after a delay, as soon as the player isn't swiping and nothing else is open. Use this to show something that the player hasn't
    /// asked for. If the level ends first, the action doesn't run.
    /// </summary>
    public void RunWhenIdle(float seconds, Action action) => StartCoroutine(WaitAndRun(seconds, action));

    private IEnumerator<Wait> WaitAndRun(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        yield return Wait.Until(() => IsIdle || board.IsGameFinish());
        if (!board.IsGameFinish()) action();
    }

    /// <summary>Starts a tutorial and marks it as seen. Returns false if the tutorial can't be given now.</summary>
    private static bool TryTeach(GuideType tutorial, PrefData<bool> seen)
    {
        if (Master?.userGuide is not { } lessons || !lessons.CanInitUserGuide(tutorial)) return false;
        seen.Value = true;
        if (tutorial == GuideType.GuideSpecificHint) GiveSpecificHint();
        lessons.InitUserGuide(tutorial);
        return true;
    }

    private static void GiveSpecificHint()
    {
        Data.SkillData.AddSpecificHintCount(1);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidReward, normalHints: 0, specificHints: 1, multiHints: 0, coins: 0);
    }

    /// <summary>Opens the dialog that introduces the multi hint. The tutorial that follows gives the player the first hints of this kind.</summary>
    private static bool PresentMultiHint()
    {
        DialogController.Instance?.ShowDialog(DialogType.MultiHintGuideDialog, DialogShow.REPLACE_CURRENT);
        return true;
    }
}

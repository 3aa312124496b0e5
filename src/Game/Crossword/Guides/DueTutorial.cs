using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>Chooses the tutorial with which a level begins. The player sees each of them only once, except for those about swiping words.</summary>
public static class DueTutorial
{
    // The levels of the word game in which the tutorials appear. Some of them can also appear later.
    public const int ShuffleLevel = 3;
    public const int SpecificHintLevel = 4;
    public const int FirstRemoveAdsLevel = 10;
    public const int FirstMultiHintLevel = 50;

    private static bool SeesAds => Data is { AdData.HasSeenInterstitial: true, PlayerData.IsRemoveAd: false };
    private static bool IsMultiHintNew => !Data.GuideData.MultiHint.Value && !Data.SkillData.MultiHintUnlock;

    /// <summary>Starts the first tutorial that is due in this level. Returns whether there was one.</summary>
    /// <param name="hasShownDialog">Whether another dialog, such as an offer, has already appeared in this level.</param>
    public static bool TryStart(BaseGame board, bool hasShownDialog)
    {
        var mode = PlayMode.Current;
        // Modes without the classic tutorials only teach how to swipe words.
        if (!mode.GivesClassicTutorials) return board.TryShowWordTutorial();
        var level = Data.LevelData.CurrentAbsLevel;
        var seen = Data.GuideData;
        if (level == ShuffleLevel && !seen.ShuffleAndHint.Value)
            return TryTeach(GuideType.ShuffleAndHint, seen.ShuffleAndHint);
        if (level >= FirstRemoveAdsLevel && SeesAds && !seen.RemoveAds.Value)
            return TryTeach(GuideType.RemoveAds, seen.RemoveAds);
        if (level == SpecificHintLevel && !seen.SpecificHint.Value)
            return TryTeach(GuideType.GuideSpecificHint, seen.SpecificHint);
        if (mode.GetWordTutorial(board) != GuideType.None)
            return board.TryShowWordTutorial();
        if (mode.OwnTutorial is { } ownTutorial)
            return TryTeach(ownTutorial.Type, ownTutorial.Seen);
        // The multi hint isn't introduced directly after another dialog, but in a later level.
        if (level >= FirstMultiHintLevel && IsMultiHintNew && !hasShownDialog)
            return IntroduceMultiHint();
        if (!seen.HalfHint.Value && Data.SkillData.IsHintHalfTime())
            return TryTeach(GuideType.HalfHint, seen.HalfHint);
        return false;
    }

    /// <summary>Starts a tutorial and marks it as seen. Returns false if the tutorial can't be given now.</summary>
    private static bool TryTeach(GuideType type, PrefData<bool> seen)
    {
        if (LevelMaster.Instance?.userGuide is not { } tutorials || !tutorials.CanInitUserGuide(type)) return false;
        seen.Value = true;
        if (type == GuideType.GuideSpecificHint) GiveSpecificHint();
        tutorials.InitUserGuide(type);
        return true;
    }

    private static void GiveSpecificHint()
    {
        Data.SkillData.AddSpecificHintCount(1);
        Data.PropStatisticsData.AddReward(PropStatisticsData.RewardLocation.GuidReward, specificHints: 1);
    }

    /// <summary>Opens the dialog that introduces the multi hint. The tutorial that follows gives the player the first hints of this kind.</summary>
    private static bool IntroduceMultiHint()
    {
        DialogController.Instance?.ShowDialog(DialogType.MultiHintGuideDialog, DialogShow.REPLACE_CURRENT);
        return true;
    }
}

/*
 * Holds a stored flag for each tutorial or introduction, false until it is set. DueTutorial reads
 * several of them to choose what a level begins with, and sets a flag when it starts that
 * tutorial. CheckToClose instead infers from the player's progress which flags to set, and does so
 * through MarkIf. Nothing here sets a flag back to false, so running it again can only add marks.
 */
namespace Quillet.Game;

/// <summary>Stores which tutorials and introductions the player has seen on this computer. The player's other computers don't receive this.</summary>
public sealed class GuideData : IData
{
    public PrefData<bool> FirstLevel { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_FirstLevel, false);
    public PrefData<bool> ShuffleAndHint { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_ShuffleAndHint, false);
    public PrefData<bool> RemoveAds { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_RemoveAds, false);
    public PrefData<bool> ChallengeWord { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_ChallengeWord, false);

    /// <summary>The tutorial about bonus words, which appears in a level after the first such word. Before that, the book with these words is hidden.</summary>
    public PrefData<bool> Bonus { get; } = new BoolPrefData(PrefKeys.Unlock_ExtraWord, false);

    public PrefData<bool> NewSubWorld { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_NewSubWorld, false);
    public PrefData<bool> Quests { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_Quests, false);
    public PrefData<bool> Events { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_Events, false);
    public PrefData<bool> BonusBan { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_BonusBan, false);
    public PrefData<bool> SpecificHint { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_SpecificHint, false);
    public PrefData<bool> DailyWord { get; } = new CBoolPrefData(PrefKeys.NoviceGuidance_DailyWord, false);
    public PrefData<bool> DailyMore { get; } = new BoolPrefData(PrefKeys.NoviceGuidance_DailyMore, false);
    public PrefData<bool> HalfHint { get; } = new BoolPrefData(PrefKeys.NoviceGuidance_HalfHint, false);
    public PrefData<bool> MultiHint { get; } = new BoolPrefData(PrefKeys.NoviceGuidance_MultiHint, false);
    public PrefData<bool> ButterflyEnterBtnClicked { get; } = new BoolPrefData(PrefKeys.ButterflyEnterBtnClicked, false);
    public PrefData<bool> HalloweenSlideGuide { get; } = new BoolPrefData(PrefKeys.HalloweenSlideGuide, false);

    // Tutorials of the gardens: losing a life, buying lives and claiming gifts.
    public PrefData<bool> ReduceLife { get; } = new BoolPrefData(PrefKeys.ReduceLifeGuideShown, false);
    public PrefData<bool> BuyLife { get; } = new BoolPrefData(PrefKeys.BuyLifeGuideShown, false);
    public PrefData<bool> ClaimGift { get; } = new BoolPrefData(PrefKeys.ClaimGiftGuideShown, false);

    public PrefData<bool> Bee { get; } = new BoolPrefData(PrefKeys.BeeGuide, false);

    public void Initilize() { }

    /// <summary>Marks tutorials that the player no longer needs as seen. Called after progress from another computer was loaded.</summary>
    public void CheckToClose()
    {
        var newestLevel = Data.LevelData.CurrentAbsUnlockLevel;
        if (newestLevel > 30) Data.PlayerData.MapDailyGuidIsShowed = true;
        var holiday = Data.BigActivitysdata;
        // The activity's own check runs only while the activity is open, because && stops at the
        // first false.
        var canPlayHalloween = holiday.bigActivityOpen && holiday.localHalloweenData.isCanPlayHalloween();
        // While the list contains this ID, the flag stays as it is, even if the activity can be
        // played.
        MarkIf(canPlayHalloween && !Data.ProcessData.AutoShowActivitysDialogIDs.Contains("Halloween"), HalloweenSlideGuide);
        MarkIf(newestLevel > Data.ButterflyData.FirstUnlockLevel, ButterflyEnterBtnClicked);
        // A single started challenge is enough for both flags, whatever the newest level is.
        MarkIf(CUtils.DailyChallengeStarts > 0, DailyWord, DailyMore);

        MarkIf(newestLevel > 1, FirstLevel);
        // The comparison is strict because DueTutorial still has to give the lesson in the level
        // itself. If the newest level is 4, ShuffleAndHint (level 3) is marked, but SpecificHint
        // (level 4) stays open until the newest level is 5.
        MarkIf(newestLevel > DueTutorial.ShuffleLevel, ShuffleAndHint);
        // Sets only the flag. The free hint that DueTutorial adds when it starts this lesson isn't
        // given here.
        MarkIf(newestLevel > DueTutorial.SpecificHintLevel, SpecificHint);
        // DueTutorial can offer this one in any level from 10 on, so the mark also rules it out
        // for all later levels.
        MarkIf(newestLevel > DueTutorial.FirstRemoveAdsLevel, RemoveAds);
        MarkIf(newestLevel > 12, NewSubWorld);
        MarkIf(newestLevel > 20, Quests, Events, ChallengeWord);
        MarkIf(newestLevel > 60, HalfHint, Bonus);
        MarkIf(Data.SkillData.MultiHintUnlock, MultiHint);
        Data.GoldpigData.MarkGuidesShown();
    }

    /// <summary>
    /// A false condition leaves the flags untouched instead of clearing them, so tutorials that
    /// were seen on this computer stay seen even if the loaded progress is lower.
    /// </summary>
    private static void MarkIf(bool isPassed, params ReadOnlySpan<PrefData<bool>> tutorials)
    {
        if (!isPassed) return;
        foreach (var tutorial in tutorials) tutorial.Value = true;
    }
}

namespace Quillet.Game;

/// <summary>Stores which lessons and introductions the player has seen.</summary>
public sealed class GuideData : IData
{
    public PrefData<bool> FirstLevel { get; private set; } = null!;
    public PrefData<bool> ShuffleAndHint { get; private set; } = null!;
    public PrefData<bool> RemoveAds { get; private set; } = null!;
    public PrefData<bool> ChallengeWord { get; private set; } = null!;

    /// <summary>The lesson about bonus words.</summary>
    public PrefData<bool> Bonus { get; private set; } = null!;

    public PrefData<bool> NewSubWorld { get; private set; } = null!;
    public PrefData<bool> Quests { get; private set; } = null!;
    public PrefData<bool> Events { get; private set; } = null!;
    public PrefData<bool> BonusBan { get; private set; } = null!;
    public PrefData<bool> SpecificHint { get; private set; } = null!;
    public PrefData<bool> DailyWord { get; private set; } = null!;
    public PrefData<bool> DailyMore { get; private set; } = null!;
    public PrefData<bool> HalfHint { get; private set; } = null!;
    public PrefData<bool> MultiHint { get; private set; } = null!;
    public PrefData<bool> ButterflyEnterBtnClicked { get; private set; } = null!;
    public PrefData<bool> HalloweenSlideGuide { get; private set; } = null!;
    // Lessons of the gardens: losing a life, buying lives and claiming gifts.
    public PrefData<bool> ReduceLife { get; private set; } = null!;
    public PrefData<bool> BuyLife { get; private set; } = null!;
    public PrefData<bool> ClaimGift { get; private set; } = null!;
    public PrefData<bool> Bee { get; private set; } = null!;

    public void Initilize()
    {
        FirstLevel = new CBoolPrefData(PrefKeys.NoviceGuidance_FirstLevel, false);
        ShuffleAndHint = new CBoolPrefData(PrefKeys.NoviceGuidance_ShuffleAndHint, false);
        RemoveAds = new CBoolPrefData(PrefKeys.NoviceGuidance_RemoveAds, false);
        ChallengeWord = new CBoolPrefData(PrefKeys.NoviceGuidance_ChallengeWord, false);
        Bonus = new BoolPrefData(PrefKeys.Unlock_ExtraWord, false);
        NewSubWorld = new CBoolPrefData(PrefKeys.NoviceGuidance_NewSubWorld, false);
        Quests = new CBoolPrefData(PrefKeys.NoviceGuidance_Quests, false);
        Events = new CBoolPrefData(PrefKeys.NoviceGuidance_Events, false);
        BonusBan = new CBoolPrefData(PrefKeys.NoviceGuidance_BonusBan, false);
        SpecificHint = new CBoolPrefData(PrefKeys.NoviceGuidance_SpecificHint, false);
        DailyWord = new CBoolPrefData(PrefKeys.NoviceGuidance_DailyWord, false);
        DailyMore = new BoolPrefData(PrefKeys.NoviceGuidance_DailyMore, false);
        HalfHint = new BoolPrefData(PrefKeys.NoviceGuidance_HalfHint, false);
        MultiHint = new BoolPrefData(PrefKeys.NoviceGuidance_MultiHint, false);
        ButterflyEnterBtnClicked = new BoolPrefData(PrefKeys.ButterflyEnterBtnClicked, false);
        HalloweenSlideGuide = new BoolPrefData(PrefKeys.HalloweenSlideGuide, false);
        ReduceLife = new BoolPrefData(PrefKeys.ReduceLifeGuideShown, false);
        BuyLife = new BoolPrefData(PrefKeys.BuyLifeGuideShown, false);
        ClaimGift = new BoolPrefData(PrefKeys.ClaimGiftGuideShown, false);
        Bee = new BoolPrefData(PrefKeys.BeeGuide, false);
    }

    /// <summary>Marks lessons as seen that the player has passed already. Called after progress from another computer was loaded.</summary>
    public void CheckToClose()
    {
        var newestLevel = Data.LevelData.CurrentAbsUnlockLevel;
        if (newestLevel > 30) Data.PlayerData.MapDailyGuidIsShowed = true;
        var holiday = Data.BigActivitysdata;
        var canPlayHalloween = holiday.bigActivityOpen && holiday.localHalloweenData.isCanPlayHalloween();
        MarkIf(canPlayHalloween && !Data.ProcessData.AutoShowActivitysDialogIDs.Contains("Halloween"), HalloweenSlideGuide);
        MarkIf(newestLevel > Data.ButterflyData.FirstUnlockLevel, ButterflyEnterBtnClicked);
        MarkIf(CUtils.DailyChallengeStarts > 0, DailyWord, DailyMore);

        MarkIf(newestLevel > 1, FirstLevel);
        MarkIf(newestLevel > Pan.ShuffleLessonLevel, ShuffleAndHint);
        MarkIf(newestLevel > Pan.SpecificHintLessonLevel, SpecificHint);
        MarkIf(newestLevel > Pan.FirstRemoveAdsLessonLevel, RemoveAds);
        MarkIf(newestLevel > 12, NewSubWorld);
        MarkIf(newestLevel > 20, Quests, Events, ChallengeWord);
        MarkIf(newestLevel > 60, HalfHint, Bonus);
        MarkIf(Data.SkillData.MultiHintUnlock, MultiHint);
        Data.GoldpigData.MarkGuidesShown();
    }

    private static void MarkIf(bool isPassed, params ReadOnlySpan<PrefData<bool>> lessons)
    {
        if (!isPassed) return;
        foreach (var lesson in lessons) lesson.Value = true;
    }
}

namespace Quillet.Game;

/// <summary>Something that may speak to the player on the map, and when it is due. What isn't built yet has nothing to show, and so is never due.</summary>
public sealed record ArrivalPopup(string Name, Func<bool> Condition, Action? Show = null)
{
    /// <summary>Whether it speaks once in a run, however often it is due.</summary>
    public bool OncePerRun { get; init; }

    public bool IsDue => Show is not null && !(OncePerRun && Data.ProcessData.AutoShowActivitysDialogIDs.Contains(Name)) && Condition();

    public void Open()
    {
        KeelLog.Log.Info($"On the map: {Name}");
        if (OncePerRun) Data.ProcessData.AutoShowActivitysDialogIDs += Name;
        Show!();
    }
}

/// <summary>
/// What meets the player on arrival at the map. Besides the gift of the day one thing at most speaks by itself: the first of these
/// that is due. All others wait for another arrival. What speaks without standing here asks for the word with <see cref="TryClaim"/>.
/// </summary>
public static class ArrivalPopups
{
    private static readonly PerStage<bool> spoken = new();

    /// <summary>Which game it is, then what it is owed, what is new, a question, and offers.</summary>
    public static IReadOnlyList<ArrivalPopup> All { get; } =
    [
        new("signed out", static () => UPlayerPrefs.GetBool(PrefKeys.WasSignedOut, false), JoinDialog.ShowSignedOut),
        new("save", static () => Saves.ShouldOfferChoice, static () => Saves.TryOfferChoice()),

        new("wheel", static () => LuckyWheel.PendingSpin is not null, LuckyWheel.ShowPendingSpin),
        new("reward", static () => Data.CurrentActivityData.ServerTimeSynchroed && Data.sliderData.NeedActivityRewardGiftShow(),
            static () => SceneComponents.Find<MapSlideButton>()?.ShowMapslideRewardPanel()),
        new("holiday's rest", static () => Holiday is { HasUnclaimedRewards: true } && !Saves.HasPendingChoice, static () => Holiday!.ShowUnclaimedRewards()),
        new("tournament's end", static () => Tournament.HasPendingResult, static () => Tournament.ShowPendingResult()),

        new("butterflies",
            static () => Data.LevelData.CurrentAbsUnlockLevel - 1 >= Data.ButterflyData.FirstUnlockLevel
                && !Data.GuideData.ButterflyEnterBtnClicked.Value && ButterflyEnter.IsPlaceFree,
            ButterflyEnter.StartGuide),
        new("daily puzzle", static () => !Data.PlayerData.MapDailyGuidIsShowed && DailyPuzzle.IsUnlocked, DailyItem.StartGuid),
        new("tile games", static () => AppFacade.Instance.AdditionalGameManager is { CanJoinActivity: true, CanGuideClickEntrance: true },
            UITileGameEntrance.StartGuide),
        new("quests", static () => !Data.GuideData.Quests.Value && QuestWindow.HasQuests, QuestWindow.ShowGuide),
        new("events", static () => !Data.GuideData.Events.Value && EventPanel.VisibleQuests.Any(), EventQuestWindow.ShowGuide),
        new("box of the day", static () => DailyRewardDialog.IsDue, DailyRewardDialog.ShowPopup),
        new("tournament", static () => Data.WeekendRankData is { IsDuringRank.Value: true, ShowNewRankGuide.Value: true, Star.Value: 0 },
            WeekendRankEnter.StartGuide),
        new("postcards", static () => Data.GoldpigData is { IsStart: true, HasPassedAll: false, EnterGuideShown.Value: false }, GoldPigEventItem.StartGuide),
        ActivityDialog.CreateArrivalPopup(ActivityEnum.Level, DialogType.ActivityLevelDesDialog),
        ActivityDialog.CreateArrivalPopup(ActivityEnum.Combo, DialogType.ActivityCombDesDialog),
        ActivityDialog.CreateArrivalPopup(ActivityEnum.Coin, DialogType.ActivityCoinDesDialog),
        HalloweenEnter.Introduction,

        new("reminders", static () => Reminders is { PendingDialog: not null }, static () => Reminders.ShowPendingDialog()),

        new("Sunscription", static () => ShopSubscriptionActivityItem.IsOffered, ShopSubscriptionActivityItem.Open) { OncePerRun = true },
        new("GiftPackge", GiftPackageActivity.IsDue, GiftPackageActivity.ShowPopup) { OncePerRun = true },
    ];

    private static HolidayQuestController? Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController;
    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static PushNotificationManager Reminders => AppFacade.Instance.PushNotificationManager;

    /// <summary>The player has just come.</summary>
    public static void Reset() => spoken.Value = false;

    /// <summary>Whether whoever asks may speak. One does on each arrival.</summary>
    public static bool TryClaim() => !spoken.Value && (spoken.Value = true);

    /// <summary>Lets the first that is due speak. Answers false when none is, or one has spoken already.</summary>
    public static bool TryShowFirst(IEnumerable<ArrivalPopup> steps)
    {
        if (spoken.Value || steps.FirstOrDefault(static step => step.IsDue) is not { } due) return false;
        spoken.Value = true;
        due.Open();
        return true;
    }
}

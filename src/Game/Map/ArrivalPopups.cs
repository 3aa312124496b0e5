namespace Quillet.Game;

/// <summary>
/// Chooses the popup that opens when the player comes to the map: the first one in the list that is due. At most one is shown per visit. It opens
/// after the calendar (<see cref="DailyItem"/>) and the daily gift (<see cref="SliderData"/>), which don't count. All other popups that aren't in the
/// list call <see cref="TryReserve"/> before they open.
/// </summary>
public static class ArrivalPopups
{
    /// <summary>Whether a popup has been shown during this visit to the map.</summary>
    private static readonly PerStage<bool> HasShownPopup = new();

    /// <summary>All popups, the most important one first. Each has a name, a function that returns whether it is due, and one that shows it.</summary>
    public static IReadOnlyList<ArrivalPopup> All { get; } =
    [
        new("signed out", static () => UPlayerPrefs.GetBool(PrefKeys.WasSignedOut, false), JoinDialog.ShowSignedOut),
        new("save", static () => Saves.ShouldOfferChoice, static () => Saves.TryOfferChoice()),

        new("wheel", static () => LuckyWheel.PendingSpin is not null, LuckyWheel.ShowPendingSpin),
        new("reward", HasActivityReward, static () => SceneComponents.Find<MapSlideButton>()?.ShowMapslideRewardPanel()),
        new("holiday's rest", static () => Holiday is { HasUnclaimedRewards: true } && !Saves.HasPendingChoice, static () => Holiday!.ShowUnclaimedRewards()),
        new("tournament's end", static () => Tournament.HasPendingResult, static () => Tournament.ShowPendingResult()),

        new("butterflies", AreGardensNew, ButterflyEnter.StartTutorial),
        new("daily puzzle", static () => !Data.PlayerData.MapDailyGuidIsShowed && DailyPuzzle.IsUnlocked, DailyItem.StartGuid),
        new("tile games", static () => AppFacade.Instance.AdditionalGameManager is { CanJoinActivity: true, CanGuideClickEntrance: true },
            UITileGameEntrance.StartGuide),
        new("quests", static () => !Data.GuideData.Quests.Value && QuestWindow.HasQuests, QuestWindow.ShowTutorial),
        new("events", static () => !Data.GuideData.Events.Value && EventPanel.VisibleQuests.Any(), EventQuestWindow.ShowTutorial),
        new("box of the day", static () => DailyRewardDialog.IsDue, DailyRewardDialog.ShowPopup),
        new("tournament", static () => Data.WeekendRankData is { IsDuringRank.Value: true, ShowNewRankGuide.Value: true, Star.Value: 0 },
            WeekendRankEnter.StartTutorial),
        new("postcards", static () => Data.GoldpigData is { IsStart: true, HasPassedAll: false, EnterGuideShown.Value: false },
            GoldPigEventItem.ShowIntroduction),
        ActivityDialog.CreateArrivalPopup(ActivityEnum.Level, DialogType.ActivityLevelDesDialog),
        ActivityDialog.CreateArrivalPopup(ActivityEnum.Combo, DialogType.ActivityCombDesDialog),
        ActivityDialog.CreateArrivalPopup(ActivityEnum.Coin, DialogType.ActivityCoinDesDialog),
        HalloweenEnter.IntroductionPopup,

        new("reminders", static () => Reminders is { PendingDialog: not null }, static () => Reminders.ShowPendingDialog()),

        new("Sunscription", static () => ShopSubscriptionActivityItem.IsOffered, ShopSubscriptionActivityItem.Open) { IsOncePerRun = true },
        new("GiftPackge", GiftPackageActivity.IsDue, GiftPackageActivity.ShowPopup) { IsOncePerRun = true },
    ];

    /// <summary>Whether popups on the map have to wait, because a reward is being animated or a tutorial is open or due.</summary>
    public static bool MustWait { get => Data.ProcessData.Show13UserGuid; set => Data.ProcessData.Show13UserGuid = value; }

    private static HolidayQuestController? Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController;
    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    private static PushNotificationManager Reminders => AppFacade.Instance.PushNotificationManager;

    /// <summary>Called when the player comes to the map.</summary>
    public static void StartVisit() => HasShownPopup.Value = false;

    /// <summary>Returns whether the caller may show its popup. Only the first caller during each visit to the map may do so.</summary>
    public static bool TryReserve()
    {
        if (HasShownPopup.Value) return false;
        HasShownPopup.Value = true;
        return true;
    }

    /// <summary>Shows the first popup that is due. Returns false if there is none, or if one was already shown during this visit.</summary>
    public static bool TryShowFirst(IEnumerable<ArrivalPopup> popups)
    {
        if (HasShownPopup.Value) return false;
        var duePopup = popups.FirstOrDefault(static popup => popup.IsDue);
        if (duePopup is null) return false;
        HasShownPopup.Value = true;
        duePopup.Open();
        return true;
    }

    private static bool HasActivityReward() => Data.CurrentActivityData.ServerTimeSynchroed && Data.sliderData.NeedActivityRewardGiftShow();

    /// <summary>Whether the player has unlocked the gardens, but doesn't know their button yet.</summary>
    private static bool AreGardensNew()
    {
        var newestPassedLevel = Data.LevelData.CurrentAbsUnlockLevel - 1;
        var areUnlocked = newestPassedLevel >= Data.ButterflyData.FirstUnlockLevel;
        return areUnlocked && !Data.GuideData.ButterflyEnterBtnClicked.Value && ButterflyEnter.IsPlaceFree;
    }
}

namespace Quillet.Game;

/// <summary>Something that may meet the player on the map, and when it is due. What isn't built yet has nothing to show, and so is never due.</summary>
public sealed record ArrivalStep(string Name, Func<bool> Due, Action? Show = null)
{
    public bool IsDue => Show is not null && Due();
}

/// <summary>
/// What meets the player on arrival at the map, in this order. A guide has the arrival for itself. Else the gifts of the day come
/// first, then what activities pay, and then offers, one after the other; each of those shows itself once in a run.
/// </summary>
public static class Arrival
{
    private static HolidayQuestController? Holiday => AppFacade.Instance.GetEventQuestManager.HolidayQuestController;

    /// <summary>Ways into other rooms that have just opened, and the gift of the day.</summary>
    public static IReadOnlyList<ArrivalStep> Entrances { get; } =
    [
        new("welcome", static () => BackDialog.IsDue, BackDialog.ShowItself),
        new("butterflies", static () => Data.LevelData.CurrentAbsUnlockLevel - 1 >= Data.ButterflyData.FirstUnlockLevel && !Data.GuideData.ButterflyEnterBtnClicked.Value, ButterflyEnter.StartGuide),
        new("tile games", static () => AppFacade.Instance.AdditionalGameManager is { CanJoinActivity: true, CanGuideClickEntrance: true }, UITileGameEntrance.StartGuide),
        new("daily puzzle", static () => !Data.PlayerData.MapDailyGuidIsShowed && DailyPuzzle.IsOpen, DailyItem.StartGuid),
        new("wheel", static () => LuckyWheel.Owed is not null, LuckyWheel.ShowOwed),
        new("gift of the day", static () => Data.sliderData.GetDailySignMustShow(), static () => Front.Find<MapSidebar>()?.ForcetoShowDailySign()),
    ];

    /// <summary>These come also after the gift of the day.</summary>
    public static IReadOnlyList<ArrivalStep> Guides { get; } =
    [
        new("quests", static () => !Data.GuideData.Quests.Value && !CUtils.Is13LevelAndShowGUid() && QuestWindow.HasQuests, QuestWindow.ShowQuests),
        new("events", static () => !Data.GuideData.Events.Value && !CUtils.Is13LevelAndShowGUid() && EventPanel.Listed.Any(), EventQuestWindow.ShowEvents),
        new("box of the day", static () => DailyRewardDialog.IsDue, DailyRewardDialog.ShowItself),
        new("tournament", static () => Data.WeekendRankData is { IsDuringRank.Value: true, ShowNewRankGuide.Value: true }, WeekendRankEnter.StartGuide),
        new("postcards", static () => Data.GoldpigData is { Config: not null, EnterGuideShown.Value: false }),
    ];

    /// <summary>Their names are those under which they are noted as shown.</summary>
    public static IReadOnlyList<ArrivalStep> Offers { get; } =
    [
        new("HolidayRest", static () => Holiday is { Owes: true }, static () => Holiday!.ShowRest()),
        ActivityDialog.Step(ActivityEnum.Level, DialogType.ActivityLevelDesDialog),
        ActivityDialog.Step(ActivityEnum.Combo, DialogType.ActivityCombDesDialog),
        ActivityDialog.Step(ActivityEnum.Coin, DialogType.ActivityCoinDesDialog),
        new("Sunscription", static () => ShopSubscriptionActivityItem.IsOffered, ShopSubscriptionActivityItem.Open),
        new("Halloween", static () => Data.BigActivitysdata is { bigActivityOpen: true } holiday && holiday.localHalloweenData.isCanPlayHalloween()),
        new("GiftPackge", GiftPackageActivity.IsDue, GiftPackageActivity.ShowItself),
    ];

    /// <summary>Shows the first that is due. Answers false when none is.</summary>
    public static bool ShowFirst(IEnumerable<ArrivalStep> steps)
    {
        if (steps.FirstOrDefault(static step => step.IsDue) is not { } due) return false;
        KeelLog.Log.Info($"On the map: {due.Name}");
        due.Show!();
        return true;
    }
}

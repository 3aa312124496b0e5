namespace Quillet.Game;

/// <summary>The button on the map that opens the events panel. It is hidden while a panel is open.</summary>
public sealed class EventQuestWindow : Component
{
    private const float FadeDuration = 0.3f;

    /// <summary>The number that stands for the events button in reports.</summary>
    private const int ReportCode = 0;

    private readonly SideButton button = new("ui/icon-target", "Events") { Name = "Events" };

    public static Node Create()
    {
        var window = new EventQuestWindow();
        window.button.Click = Open;
        window.button.AddComponent(new RunningEventIcons(window.button));
        return window.button.WithController(window);
    }

    /// <summary>Shows the tutorial that explains the events button. The player sees it only once.</summary>
    public static void ShowTutorial()
    {
        if (SceneComponents.Find<EventQuestWindow>() is not { } window) return;
        Data.GuideData.Events.Value = true;
        HalloweenGuid.StartHalloweenGuid(window.button, "These quests have a time limit.\nFinish them before it runs out!");
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<int, bool>(GlobalEvents.SliderEventState, OnPanelToggled);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.EventQuestWindowHiden, SetHidden);
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Refresh();
    }

    /// <summary>Shows the events button only while there are events.</summary>
    private void Refresh() => button.Active = RunningEventIcons.RunningCount > 0;

    private static void Open()
    {
        ReportDataManager.PlayerClickWindow(ReportCode);
        SceneComponents.Find<MapSidebar>()?.ClickButton(MapTab.Events);
    }

    private void OnPanelToggled(int _, bool isOpen) => SetHidden(isOpen);

    private void SetHidden(bool isHidden)
    {
        Node.Interactable = !isHidden;
        Node.FadeTo(isHidden ? 0 : 1, FadeDuration);
    }
}

/// <summary>
/// Shows the icons of the running events on a button, one after the other, and the number of events. The button pulses while the player can claim a
/// reward.
/// </summary>
public sealed class RunningEventIcons(SideButton button) : Component
{
    /// <summary>Durations and intervals in seconds.</summary>
    private const float IconDuration = 5, PulseInterval = 1.6f;

    private const string DefaultIcon = "ui/icon-target";

    private readonly List<string> shownIcons = [];
    private int nextIconIndex;

    /// <summary>How many events the player can take part in.</summary>
    public static int RunningCount
    {
        get
        {
            var count = EventPanel.VisibleQuests.Count() + Data.CurrentActivityData.ActivitysNum;
            if (DailyPuzzle.IsUnlocked) count++;
            if (Data.GoldpigData is { IsStart: true, HasPassedAll: false }) count++;
            return count;
        }
    }

    private static bool HasUnclaimedReward => EventPanel.VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    protected override void OnEnable()
    {
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Refresh();
        StartCoroutine(CycleIcons());
        StartCoroutine(PulseWhileRewardWaits());
    }

    protected override void OnDisable()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.RemoveEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
    }

    /// <summary>Updates the icons of the running events, and the number on the button.</summary>
    private void Refresh()
    {
        shownIcons.Clear();
        if (Data.BigActivitysdata.bigActivityOpen) shownIcons.Add("Halloween");
        if (ShopSubscriptionActivityItem.IsOffered) shownIcons.Add("Show_vip");
        foreach (var kind in (ActivityEnum[])[ActivityEnum.Coin, ActivityEnum.Level, ActivityEnum.Combo])
            if (Data.CurrentActivityData.IsShown(kind)) shownIcons.Add(ActivityLook.Get(kind).IconName);
        if (shownIcons.Count == 0) button.DiscIcon = DefaultIcon;
        if (HasUnclaimedReward) button.BadgeText = "!";
        else button.BadgeText = RunningCount > 0 ? $"{RunningCount}" : "";
    }

    private IEnumerator<Wait> CycleIcons()
    {
        while (true)
        {
            if (shownIcons.Count > 0)
            {
                Picture icon = $"{Const.ActivitysBundleFolder}/{shownIcons[nextIconIndex % shownIcons.Count]}";
                nextIconIndex++;
                if (button.DiscIcon != icon) button.FlipToIcon(icon);
            }
            yield return Wait.Seconds(IconDuration);
        }
    }

    private IEnumerator<Wait> PulseWhileRewardWaits()
    {
        while (true)
        {
            if (HasUnclaimedReward) button.PunchScale((0.12f, 0.12f), 0.6f, 2);
            yield return Wait.Seconds(PulseInterval);
        }
    }
}

/// <summary>The number on the sidebar's quests tab, and the tutorial that explains the tab.</summary>
public static class QuestWindow
{
    public static bool HasQuests => Data.SourceData is { DailyQuestShow: true } or { QuestShow: true };

    private static EventQuestManager QuestManager => AppFacade.Instance.GetEventQuestManager;

    /// <summary>Returns the text on the quests tab: "!" if the player can claim a reward, or else the number of daily quests.</summary>
    public static string GetBadgeText()
    {
        var hasHolidayReward = QuestManager.HolidayQuestController?.HasTaskItemWaitClaim > 0;
        if (QuestManager.HasDailyFinished() || QuestManager.HasQuestFinished() || hasHolidayReward) return "!";
        var dailyCount = QuestManager.GetCurrentDailyQuest().Count;
        return dailyCount > 0 ? $"{dailyCount}" : "";
    }

    /// <summary>Shows the tutorial that explains the sidebar's quests tab. The player sees it only once.</summary>
    public static void ShowTutorial()
    {
        if (SceneComponents.Find<MapSidebar>()?.FindButton(MapTab.Quests) is not { } tab) return;
        Data.GuideData.Quests.Value = true;
        HalloweenGuid.StartHalloweenGuid(tab, "Quests bring coins while you play.\nTwo new ones come every day!", shape: "ui/box-28");
    }
}

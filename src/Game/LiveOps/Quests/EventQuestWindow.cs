namespace Quillet.Game;

/// <summary>The door to the events at the side of the map. It steps aside while a panel is open.</summary>
public sealed class EventQuestWindow : Component
{
    private const float FadeTime = 0.3f;

    private readonly SideButton events = new("ui/icon-target", "Events") { Name = "Events" };

    public static Node Create()
    {
        var window = new EventQuestWindow();
        window.events.Click = Open;
        window.events.AddComponent(new EventWindow(window.events));
        return window.events.WithController(window);
    }

    /// <summary>Shows once what is behind its door.</summary>
    public static void ShowGuide()
    {
        if (SceneComponents.Find<EventQuestWindow>() is not { } window) return;
        Data.GuideData.Events.Value = true;
        HalloweenGuid.StartHalloweenGuid(window.events, "These quests have a time limit.\nFinish them before it runs out!");
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<int, bool>(GlobalEvents.SliderEventState, OnPanel);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.EventQuestWindowHiden, Hide);
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Refresh();
    }

    /// <summary>No door leads to an empty room.</summary>
    private void Refresh() => events.Active = EventWindow.RunningCount > 0;

    private static void Open()
    {
        ReportDataManager.PlayerClickWindow(0);
        SceneComponents.Find<MapSidebar>()?.ClickButton(MapTab.Events);
    }

    /// <param name="type">1 for the panels of these two.</param>
    private void OnPanel(int type, bool opens) => Hide(opens);

    private void Hide(bool hidden)
    {
        Node.Interactable = !hidden;
        Node.FadeTo(hidden ? 0 : 1, FadeTime);
    }
}

/// <summary>How many things run, with their pictures in turn. It beats while a reward waits.</summary>
public sealed class EventWindow(SideButton door) : Component
{
    private const float TurnTime = 5;
    private const string Usual = "ui/icon-target";

    private readonly List<string> Show_images = [];
    private int currentImagePos;

    /// <summary>How many events there are to look at.</summary>
    public static int RunningCount => EventPanel.VisibleQuests.Count() + Data.CurrentActivityData.ActivitysNum + (DailyPuzzle.IsUnlocked ? 1 : 0)
        + (Data.GoldpigData is { IsStart: true, HasPassedAll: false } ? 1 : 0);

    protected override void OnEnable()
    {
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Refresh();
        StartCoroutine(TurnPictures());
        StartCoroutine(Beat());
    }

    protected override void OnDisable()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.RemoveEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
    }

    private static bool RewardWaits => EventPanel.VisibleQuests.Any(static quest => quest.EventQuestItemFinished());

    private void Refresh()
    {
        Show_images.Clear();
        if (Data.BigActivitysdata.bigActivityOpen) Show_images.Add("Halloween");
        if (ShopSubscriptionActivityItem.IsOffered) Show_images.Add("Show_vip");
        foreach (var kind in (ActivityEnum[])[ActivityEnum.Coin, ActivityEnum.Level, ActivityEnum.Combo])
            if (Data.CurrentActivityData.IsShown(kind)) Show_images.Add(ActivityLook.For(kind).IconName);
        if (Show_images.Count == 0) door.DiscIcon = Usual;
        door.BadgeText = RewardWaits ? "!" : RunningCount > 0 ? $"{RunningCount}" : "";
    }

    private IEnumerator<Wait> TurnPictures()
    {
        while (true)
        {
            if (Show_images.Count > 0)
            {
                Picture next = $"{Const.ActivitysBundleFolder}/{Show_images[currentImagePos++ % Show_images.Count]}";
                if (door.DiscIcon != next) door.FlipToIcon(next);
            }
            yield return Wait.Seconds(TurnTime);
        }
    }

    private IEnumerator<Wait> Beat()
    {
        while (true)
        {
            if (RewardWaits) door.PunchScale((0.12f, 0.12f), 0.6f, 2);
            yield return Wait.Seconds(1.6f);
        }
    }
}

/// <summary>What the tab of the quests says: how many rewards wait, or else how many daily quests are open.</summary>
public static class QuestWindow
{
    public static bool HasQuests => Data.SourceData is { DailyQuestShow: true } or { QuestShow: true };

    private static EventQuestManager Quests => AppFacade.Instance.GetEventQuestManager;

    public static string GetBadgeText()
    {
        if (Quests.HasDailyFinished() || Quests.HasQuestFinished() || Quests.HolidayQuestController?.HasTaskItemWaitClaim > 0) return "!";
        return Quests.GetCurrentDailyQuest().Count is > 0 and var open ? $"{open}" : "";
    }

    /// <summary>Shows once what is behind the tab.</summary>
    public static void ShowGuide()
    {
        if (SceneComponents.Find<MapSidebar>()?.FindButton(MapTab.Quests) is not { } tab) return;
        Data.GuideData.Quests.Value = true;
        HalloweenGuid.StartHalloweenGuid(tab, "Quests bring coins while you play.\nTwo new ones come every day!", shape: "ui/box-28");
    }
}

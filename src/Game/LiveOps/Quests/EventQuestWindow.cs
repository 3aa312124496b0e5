namespace Quillet.Game;

/// <summary>The button on the map that opens the events panel. It is only visible while there are events, and while no panel is open.</summary>
public sealed class EventQuestWindow : Component
{
    private const float FadeDuration = 0.3f;

    /// <summary>The number that stands for the events button in reports.</summary>
    private const int ReportCode = 0;

    private readonly SideButton button = new("ui/icon-target", "Events") { Name = "Events" };

    public static Node Create()
    {
        var controller = new EventQuestWindow();
        controller.button.Click = Open;
        controller.button.AddComponent(new RunningEventIcons(controller.button));
        return controller.button.WithController(controller);
    }

    /// <summary>Shows the tutorial that explains the events button. The player sees it only once.</summary>
    public static void ShowTutorial()
    {
        if (SceneComponents.Find<EventQuestWindow>() is not { } controller) return;
        Data.GuideData.Events.Value = true;
        HalloweenGuid.StartHalloweenGuid(controller.button, "These quests have a time limit.\nFinish them before it runs out!");
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<int, bool>(GlobalEvents.SliderEventState, OnPanelToggled);
        EventDispatcher.AddEventListener<bool>(GlobalEvents.EventQuestWindowHiden, SetHidden);
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Refresh();
    }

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

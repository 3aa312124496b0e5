namespace Quillet.Game;

/// <summary>Shows the panels of activities over the map, one at a time. Others wait in a queue.</summary>
public sealed class MapActivityCanvas : Component
{
    private readonly Queue<ActivityEnum> waitingPanels = [];
    private Node? currentPanel;

    /// <summary>Creates the panel of each activity that has one.</summary>
    public static IReadOnlyDictionary<ActivityEnum, Func<Node>> DefaultPanelFactories { get; } = new Dictionary<ActivityEnum, Func<Node>>
    {
        [ActivityEnum.Level] = LevelPanel.Create,
        [ActivityEnum.Combo] = CombPanel.Create,
        [ActivityEnum.Coin] = CoinsPanel.Create,
        [ActivityEnum.Rank] = GlobalRankPanel.Create,
    };

    /// <summary>Tests set panels of their own.</summary>
    public IReadOnlyDictionary<ActivityEnum, Func<Node>> PanelFactories { get; init; } = DefaultPanelFactories;

    public bool isShowing => currentPanel.Exists();

    /// <summary>Whether the guide to the daily puzzle is open.</summary>
    public bool MapSceneGuidIsShowing { get; private set; }

    private bool IsGuideOpen => MapSceneGuidIsShowing || ArrivalPopups.MustWait;

    /// <param name="isAutomatic">Whether the panel opens by itself to pay a reward. It ignores clicks until it has shown the reward.</param>
    public void ShowPanel(ActivityEnum kind, bool isAutomatic)
    {
        if (kind != ActivityEnum.Rank && !Data.CurrentActivityData.ServerTimeSynchroed) return;
        if ((isAutomatic && IsGuideOpen) || !PanelFactories.TryGetValue(kind, out var createPanel)) return;
        if (isShowing)
        {
            waitingPanels.Enqueue(kind);
            return;
        }
        ActivityDialog.MarkAsIntroduced(kind);
        EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
        currentPanel = Node.Add(createPanel());
        currentPanel.Get<ActivityPanel>()?.SetMapActivityCanvas(this, isAutomatic: isAutomatic);
        DoubleClickGuard.Protect(currentPanel);
        Node.Interactable = !isAutomatic;
    }

    /// <summary>Called by the open panel when it closes.</summary>
    public void ClosePanel()
    {
        currentPanel?.DestroyNow();
        currentPanel = null;
        Node.Interactable = true;
        // A panel that had to wait can be used at once, like one that the player has opened.
        if (waitingPanels.TryDequeue(out var next)) ShowPanel(next, isAutomatic: false);
        else EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    public void ShowRankPanel() => ShowPanel(ActivityEnum.Rank, isAutomatic: false);

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<bool>(GlobalEvents.MapSceneDailyShow, OnDailyGuideChanged);
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.Normal, OnBack);
    }

    protected override void OnDestroy() => AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.Normal, OnBack);

    private bool OnBack()
    {
        if (!isShowing) return false;
        // The panel may be closed at any time, since its reward has been paid already.
        currentPanel!.Get<ActivityPanel>()?.CloseButton();
        return true;
    }

    private void OnDailyGuideChanged(bool isOpen) => MapSceneGuidIsShowing = isOpen;
}

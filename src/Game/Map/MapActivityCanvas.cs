namespace Quillet.Game;

/// <summary>Shows the panels of activities over the map, one at a time. Others wait in a queue.</summary>
public sealed class MapActivityCanvas : Component
{
    private readonly Queue<ActivityEnum> waitingPanels = [];
    private Node? currentPanel;

    /// <summary>For each activity that has a panel, the function that creates the panel.</summary>
    public static IReadOnlyDictionary<ActivityEnum, Func<Node>> DefaultPanelFactories { get; } = new Dictionary<ActivityEnum, Func<Node>>
    {
        [ActivityEnum.Level] = LevelPanel.Create,
        [ActivityEnum.Combo] = CombPanel.Create,
        [ActivityEnum.Coin] = CoinsPanel.Create,
        [ActivityEnum.Rank] = GlobalRankPanel.Create,
    };

    /// <summary>The functions that create the panels. Tests replace them.</summary>
    public IReadOnlyDictionary<ActivityEnum, Func<Node>> PanelFactories { get; init; } = DefaultPanelFactories;

    public bool isShowing => currentPanel.Exists();

    /// <summary>
    /// Whether the tutorial about the daily puzzle is open. Always false, because nothing raises <see cref="GlobalEvents.MapSceneDailyShow"/>.
    /// </summary>
    public bool MapSceneGuidIsShowing { get; private set; }

    private static KeyEventManager Keys => AppFacade.Instance.GetKeyEventManager;

    private bool IsTutorialOpen => MapSceneGuidIsShowing || ArrivalPopups.MustWait;

    /// <summary>Shows the panel of an activity. If another panel is open, this one opens after it.</summary>
    /// <param name="isAutomatic">Whether the panel opens by itself to pay a reward. It then ignores clicks until it has shown the reward.</param>
    public void ShowPanel(ActivityEnum kind, bool isAutomatic)
    {
        if (kind != ActivityEnum.Rank && !Data.CurrentActivityData.ServerTimeSynchroed) return;
        if (isAutomatic && IsTutorialOpen) return;
        if (!PanelFactories.TryGetValue(kind, out var createPanel)) return;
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
        // A panel that has waited can be clicked at once, like a panel that the player has opened.
        if (waitingPanels.TryDequeue(out var next)) ShowPanel(next, isAutomatic: false);
        else EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    public void ShowRankPanel() => ShowPanel(ActivityEnum.Rank, isAutomatic: false);

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<bool>(GlobalEvents.MapSceneDailyShow, OnDailyTutorialChanged);
        Keys.AddBackPressListener(KeyEventManager.Priority.Normal, OnBack);
    }

    protected override void OnDestroy() => Keys.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.Normal, OnBack);

    private bool OnBack()
    {
        if (!isShowing) return false;
        // The panel can be closed at any time, because its reward was already paid.
        currentPanel!.Get<ActivityPanel>()?.CloseButton();
        return true;
    }

    private void OnDailyTutorialChanged(bool isOpen) => MapSceneGuidIsShowing = isOpen;
}

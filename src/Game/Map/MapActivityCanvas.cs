namespace Quillet.Game;

/// <summary>Shows the panels of activities over the map, one after another.</summary>
public sealed class MapActivityCanvas : Component
{
    private readonly Queue<ActivityEnum> queue = [];
    private Node? currentPanel;

    /// <summary>By the activities that they belong to. Only these are asked for.</summary>
    public static IReadOnlyDictionary<ActivityEnum, Func<Node>> Panels { get; } = new Dictionary<ActivityEnum, Func<Node>>
    {
        [ActivityEnum.Level] = LevelPanel.Create,
        [ActivityEnum.Combo] = CombPanel.Create,
        [ActivityEnum.Coin] = CoinsPanel.Create,
        [ActivityEnum.Rank] = GlobalRankPanel.Create,
    };

    /// <summary>Others than the game's own are for tests.</summary>
    public IReadOnlyDictionary<ActivityEnum, Func<Node>> Templates { get; init; } = Panels;

    public bool isShowing => currentPanel.Exists();
    /// <summary>The daily puzzle is presented on this map.</summary>
    public bool MapSceneGuidIsShowing { get; private set; }

    private bool GuideIsOn => MapSceneGuidIsShowing || Data.ProcessData.Show13UserGuid;

    /// <param name="banClick">Nothing can be pressed until it has shown what it pays.</param>
    public void ShowPanel(ActivityEnum kind, bool banClick)
    {
        if (kind != ActivityEnum.Rank && !Data.CurrentActivityData.ServerTimeSynchroed) return;
        if ((banClick && GuideIsOn) || !Templates.TryGetValue(kind, out var make)) return;
        if (isShowing)
        {
            queue.Enqueue(kind);
            return;
        }
        ActivityDialog.MarkAsIntroduced(kind);
        EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        Sound.instance?.Play(Sound.Others.PanelShow, 1);
        currentPanel = Node.Add(make());
        currentPanel.Get<ActivityPanel>()?.SetMapActivityCanvas(this, byItself: banClick);
        DoubleClickGuard.Protect(currentPanel);
        Node.Interactable = !banClick;
    }

    /// <summary>Its panels call it when they close.</summary>
    public void ClosePanel()
    {
        currentPanel?.DestroyNow();
        currentPanel = null;
        Node.Interactable = true;
        if (queue.TryDequeue(out var next)) ShowPanel(next, banClick: false);
        else EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
    }

    public void ShowRankPanel() => ShowPanel(ActivityEnum.Rank, banClick: false);

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener<bool>(GlobalEvents.MapSceneDailyShow, MapSceneGuidShow);
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.normal, OnBack);
    }

    protected override void OnDestroy() => AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.normal, OnBack);

    private bool OnBack()
    {
        if (!isShowing) return false;
        // What it pays is the player's already.
        currentPanel!.Get<ActivityPanel>()?.CloseButton();
        return true;
    }

    private void MapSceneGuidShow(bool shown) => MapSceneGuidIsShowing = shown;
}

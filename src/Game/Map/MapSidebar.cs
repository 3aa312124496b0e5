using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Slides panels over the map, one at a time. While one is open the map fades, and what stands around it makes room; closing
/// brings all of it back.
/// </summary>
public sealed class MapSidebar : Component
{
    private const int None = -1;
    private const float ShowTime = 0.5f, HideTime = 0.3f, StripDelay = 0.3f, ForceDelay = 1.5f;

    private readonly Queue<int> AutoShowPanelQueue = [];
    private readonly Dictionary<MapTab, TabButton> buttons = [];
    private readonly Button BlockObj = new() { Name = "Block", Anchor = Fill, Color = Theme.Dimmer, Alpha = 0, Active = false };
    private readonly Node SlideCase = new("SlideCase") { Anchor = Fill };
    private Node? _currentPanel;
    private int _lastCaseIndex = None;
    private double shownAt;
    private Coroutine? closing;

    /// <summary>Others than the game's own are for tests.</summary>
    public IReadOnlyList<MapTab> Tabs { get; init; } = MapTab.All;

    /// <summary>Whether the last question for the server's time was answered.</summary>
    public bool ServerTimeReach { get; private set; }

    /// <summary>The number of the open tab; -1 for none.</summary>
    public int OpenTab => _lastCaseIndex;

    private bool isInClosing => closing is { IsDone: false };
    private bool isInShowing => Stage.Clock.RealTime - shownAt < ShowTime;

    public static Node Create() => Create(new MapSidebar());

    public static Node Create(MapSidebar bar)
    {
        bar.BlockObj.Click = bar.ClickLayerClickOn;
        return new Node("Sidebar") { Anchor = Fill, Children = [bar.BlockObj, bar.SlideCase], Components = [bar, new GiftInboxUpdater(bar)] };
    }

    /// <summary>The bar with the buttons of the tabs.</summary>
    public TabBar CreateTabBar()
    {
        var bar = new TabBar();
        foreach (var tab in Tabs)
            if (tab.Icon is not null) buttons[tab] = bar.Add(tab, () => ClickButton(tab.Number));
        Refresh();
        return bar;
    }

    /// <summary>None for tabs that are opened from elsewhere.</summary>
    public Button? FindButton(int tab) => buttons.FirstOrDefault(one => one.Key.Number == tab).Value;

    /// <summary>Opens a tab's panel, or closes it once it has come.</summary>
    public void ClickButton(int tab)
    {
        if (Tabs.FirstOrDefault(one => one.Number == tab) is { NeedsServerTime: true } && !ServerTimeReach)
        {
            Toast.instance?.ShowMessage("No connection.\nPlease try again later.", 3, ToastPositionEnum.middle, 38);
            return;
        }
        Sound.instance?.Play(Sound.Others.MainButton, 1);
        if (tab == MapTab.Quests) ReportDataManager.PlayerClickWindow(1);
        if (tab == _lastCaseIndex) ClickLayerClickOn();
        else if (!isInClosing) ShowPanel(tab);
    }

    /// <summary>The inbox has become fuller, or emptier.</summary>
    public void SetInboxTips() => Refresh();

    public void ServerTimeReachable(bool reachable) => ServerTimeReach = reachable;

    public void ShowPanel(int tab)
    {
        if (Tabs.FirstOrDefault(one => one.Number == tab) is not { } opened || tab == _lastCaseIndex) return;
        // One that opens meanwhile ends a closing at once.
        closing?.Stop();
        closing = null;
        SlideCase.DestroyChildrenNow();
        shownAt = Stage.Clock.RealTime;
        _lastCaseIndex = tab;
        Refresh();

        EventDispatcher.TriggerEvent(GlobalEvents.SliderEventState, opened.HidesSideButtons ? 1 : 0, true);
        EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, false, true);
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 0f);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
        StaticUI.Instance.isMapSidebarShowing = true;

        _currentPanel = SlideCase.Add(opened.CreatePanel());
        _currentPanel.Get<BasePanel>()?.SetNecessaryElement(this);
        DoubleClickGuard.Protect(_currentPanel);
        SlideCase.Interactable = BlockObj.Active = true;
        BlockObj.FadeTo(1, HideTime);
        SlideCase.KillTweens();
        SlideCase.X = -Stage.Screen.Size.X / Stage.Screen.Size.Y * Canvas.WordGameSize.Y;
        SlideCase.MoveTo(Vec2.Zero, ShowTime).Ease(Ease.CubicOut);
        Sound.instance?.Play(Sound.Others.PanelShow, 1);
    }

    /// <summary>Opens it when those that were asked for before have closed.</summary>
    public void ShowPanelAndBanOthers(int tab)
    {
        if (_lastCaseIndex == None && !isInClosing) ShowPanel(tab);
        else AutoShowPanelQueue.Enqueue(tab);
    }

    /// <summary>
    /// The gift of the day comes by itself, after whatever the player has opened meanwhile, and not where a guide leads on.
    /// A touch beside it closes it.
    /// </summary>
    public void ForcetoShowDailySign() => StartCoroutine(BringGift());

    public void ClickLayerClickOn()
    {
        if (!isInShowing) HidePanel();
    }

    /// <summary>Closing twice closes once.</summary>
    public void HidePanel()
    {
        if (_lastCaseIndex == None) return;
        _lastCaseIndex = None;
        Refresh();
        SlideCase.Interactable = false;
        SlideCase.KillTweens();
        SlideCase.MoveTo((-Stage.Screen.Size.X / Stage.Screen.Size.Y * Canvas.WordGameSize.Y, 0), HideTime).Ease(Ease.CubicIn);
        BlockObj.FadeTo(0, HideTime);
        closing = StartCoroutine(Close());
        Sound.instance?.Play(Sound.Others.PanelClose, 1);
    }

    /// <summary>Closes the open tab. One that still moves takes the key too.</summary>
    public bool onBackPressed()
    {
        if (_lastCaseIndex == None) return isInClosing;
        if (!isInShowing) HidePanel();
        return true;
    }

    /// <summary>With it the player has arrived.</summary>
    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.DailySignStateChanged, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, BeginDay));
        Data.sliderData.HandleMapUi();
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.normal, onBackPressed);
    }

    protected override void OnDestroy()
    {
        StaticUI.Instance.OrNull()?.isMapSidebarShowing = false;
        // Whoever leaves before the wheel has turned gets what it holds all the same; when the window closes, at the next start:
        // a half price would run out meanwhile.
        if (!Stage.IsQuitting) LuckyWheel.GivePendingPrize();
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.normal, onBackPressed);
    }

    /// <summary>It brings the next gift, and new quests to who is here at midnight.</summary>
    private void BeginDay()
    {
        AppFacade.Instance.GetEventQuestManager.GoToMapScene();
        Refresh();
    }

    private void Refresh()
    {
        // A panel that goes with the scene has its last word when they are gone.
        foreach (var (tab, button) in buttons.Where(static one => one.Value.Exists()))
            (button.Active, button.BadgeText, button.IsSelected) = (tab.IsAvailable(), tab.GetBadgeText(), tab.Number == _lastCaseIndex);
    }

    private IEnumerator<Wait> BringGift()
    {
        yield return Wait.Seconds(ForceDelay);
        // Whoever is led on to the second sub-world sees that first.
        yield return Wait.Until(static () => IsFree() && !Data.ProcessData.Show13UserGuid);
        if (SceneComponents.Find<MapActivityCanvas>() is { MapSceneGuidIsShowing: true }) yield break;
        // The gift would go with the game that goes. The service may have told of the other one only now.
        if (AppFacade.Instance.GetDataSyncManager.TryOfferChoice())
        {
            ArrivalPopups.TryClaim();
            yield return Wait.Until(IsFree);
        }
        if (Data.sliderData.GetDailySignMustShow()) ShowPanelAndBanOthers(MapTab.DailyGift);
    }

    private IEnumerator<Wait> Close()
    {
        yield return Wait.Seconds(Math.Max(HideTime, StripDelay));
        SlideCase.DestroyChildrenNow();
        (SlideCase.Interactable, BlockObj.Active, _currentPanel) = (true, false, null);
        StaticUI.Instance.isMapSidebarShowing = false;
        EventDispatcher.TriggerEvent(GlobalEvents.SliderEventState, 0, false);
        if (SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true }) EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, true, true);
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 1f);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
        closing = null;
        if (AutoShowPanelQueue.Count > 0) StartCoroutine(ShowNext());
    }

    /// <summary>What the player has opened from the tab comes first.</summary>
    private IEnumerator<Wait> ShowNext()
    {
        yield return Wait.Until(IsFree);
        // The player may have taken the gift of the day meanwhile.
        while (_lastCaseIndex == None && !isInClosing && AutoShowPanelQueue.TryDequeue(out var next))
            if (next != MapTab.DailyGift || Data.sliderData.GetDailySignMustShow()) ShowPanel(next);
    }

    private static bool IsFree() => !StaticUI.Instance.IsSceneCovered && SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true }
        && !AppFacade.Instance.GetSceneLoadManager.IsChangingScene;
}

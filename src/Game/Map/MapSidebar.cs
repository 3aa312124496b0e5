using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Slides panels over the map, one at a time. While a panel is open, the map and its buttons are hidden.</summary>
public sealed class MapSidebar : Component
{
    private const int None = -1;

    /// <summary>The number that stands for the quests in reports about clicks.</summary>
    private const int QuestsReportCode = 1;

    /// <summary>Seconds from the player's arrival on the map until the daily gift opens by itself.</summary>
    private const float DailyGiftDelay = 1.5f;

    private readonly Queue<int> waitingTabs = [];
    private readonly Dictionary<MapTab, TabButton> buttons = [];
    private readonly Button dimmer = new() { Name = "Block", Anchor = Fill, Color = Theme.Dimmer, Alpha = 0, Active = false };
    private readonly SlidingFrame frame = new();
    private Coroutine? closing;

    /// <summary>Whether the last request for the server's time succeeded.</summary>
    private bool isServerTimeKnown;

    /// <summary>The panels that can be opened. Tests replace them.</summary>
    public IReadOnlyList<MapTab> Tabs { get; init; } = MapTab.All;

    /// <summary>The number of the open panel; -1 if none is open.</summary>
    public int OpenTab { get; private set; } = None;

    private bool IsClosing => closing is { IsDone: false };

    public static Node Create() => Create(new MapSidebar());

    public static Node Create(MapSidebar sidebar)
    {
        sidebar.dimmer.Click = sidebar.CloseUnlessOpening;
        return new Node("Sidebar")
        {
            Anchor = Fill, Children = [sidebar.dimmer, sidebar.frame], Components = [sidebar, new GiftInboxUpdater(sidebar)],
        };
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.DailySignStateChanged, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, OnDayChanged));
        // Show what opens by itself when the player comes to the map.
        Data.sliderData.HandleMapUi();
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.Normal, OnBackPressed);
    }

    protected override void OnDestroy()
    {
        StaticUI.Instance.OrNull()?.isMapSidebarShowing = false;
        // If the player leaves the map before the lucky wheel stops, the prize is given now. If the game is being closed, the prize is given at the
        // next start, so that a prize with a time limit doesn't run out before.
        if (!Stage.IsQuitting) LuckyWheel.GivePendingPrize();
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.Normal, OnBackPressed);
    }

    /// <summary>Called when a new day begins while the player is on the map. Updates the daily gift and the quests.</summary>
    private void OnDayChanged()
    {
        AppFacade.Instance.GetEventQuestManager.GoToMapScene();
        Refresh();
    }

    // ---- the tab bar ----

    /// <summary>Creates the bar with the buttons that open the panels.</summary>
    public TabBar CreateTabBar()
    {
        var bar = new TabBar();
        foreach (var tab in Tabs)
            if (tab.Icon is not null) buttons[tab] = bar.Add(tab, () => ClickButton(tab.Number));
        Refresh();
        return bar;
    }

    /// <summary>Returns the button that opens the panel; null if the panel has no button in the bar.</summary>
    public Button? FindButton(int tab) => buttons.FirstOrDefault(pair => pair.Key.Number == tab).Value;

    /// <summary>Opens a panel, or closes it if it is already open.</summary>
    public void ClickButton(int tab)
    {
        if (FindTab(tab) is { NeedsServerTime: true } && !isServerTimeKnown)
        {
            ShowOfflineMessage();
            return;
        }
        Sound.Instance?.Play(Sound.Others.MainButton, 1);
        if (tab == MapTab.Quests) ReportDataManager.PlayerClickWindow(QuestsReportCode);
        if (tab == OpenTab) CloseUnlessOpening();
        else if (!IsClosing) ShowPanel(tab);
    }

    /// <summary>Called when the number of messages in the inbox changes.</summary>
    public void SetInboxTips() => Refresh();

    private void Refresh()
    {
        // While the scene closes, a panel may still raise this event after the buttons were destroyed.
        foreach (var (tab, button) in buttons.Where(static pair => pair.Value.Exists()))
        {
            button.Active = tab.IsAvailable();
            button.BadgeText = tab.GetBadgeText();
            button.IsSelected = tab.Number == OpenTab;
        }
    }

    public void ServerTimeReachable(bool isReachable) => isServerTimeKnown = isReachable;

    public static void ShowOfflineMessage() =>
        Toast.Instance?.ShowMessage("No connection.\nPlease try again later.", seconds: 3, ToastPositionEnum.Middle, fontSize: 38);

    // ---- the panels ----

    public void ShowPanel(int tab)
    {
        if (FindTab(tab) is not { } openedTab || tab == OpenTab) return;
        // Stop the previous panel, which may still be sliding out.
        closing?.Stop();
        closing = null;
        frame.DestroyChildrenNow();
        OpenTab = tab;
        Refresh();
        HideMap(openedTab.ShowsQuests);

        var panel = frame.Add(openedTab.CreatePanel());
        panel.Get<BasePanel>()?.SetNecessaryElement(this);
        DoubleClickGuard.Protect(panel);
        dimmer.Active = true;
        dimmer.FadeTo(1, SlidingFrame.HideDuration);
        frame.SlideIn();
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }

    /// <summary>Opens a panel. If other panels are open or waiting, this one opens after them.</summary>
    public void ShowPanelAndBanOthers(int tab)
    {
        if (OpenTab == None && !IsClosing) ShowPanel(tab);
        else waitingTabs.Enqueue(tab);
    }

    public void HidePanel()
    {
        if (OpenTab == None) return;
        OpenTab = None;
        Refresh();
        frame.SlideOut();
        dimmer.FadeTo(0, SlidingFrame.HideDuration);
        closing = StartCoroutine(Close());
        Sound.Instance?.Play(Sound.Others.PanelClose, 1);
    }

    /// <summary>
    /// Closes the open panel without a click by the player. The player may be about to click its close button, so the map behind the panel ignores clicks
    /// for another moment.
    /// </summary>
    public void HidePanelAutomatically()
    {
        HidePanel();
        After(SlidingFrame.HideDuration, () => DoubleClickGuard.Protect(Node));
    }

    /// <summary>Closes the open panel, unless it is still sliding in.</summary>
    private void CloseUnlessOpening()
    {
        if (!frame.IsSlidingIn) HidePanel();
    }

    /// <summary>Handles the back key: closes the open panel. While a panel slides in or out, the key does nothing.</summary>
    private bool OnBackPressed()
    {
        if (OpenTab == None) return IsClosing;
        if (!frame.IsSlidingIn) HidePanel();
        return true;
    }

    private MapTab? FindTab(int number) => Tabs.FirstOrDefault(tab => tab.Number == number);

    private IEnumerator<Wait> Close()
    {
        yield return Wait.Seconds(SlidingFrame.HideDuration);
        frame.DestroyChildrenNow();
        frame.Interactable = true;
        dimmer.Active = false;
        ShowMap();
        closing = null;
        if (waitingTabs.Count > 0) StartCoroutine(ShowNextInQueue());
    }

    private IEnumerator<Wait> ShowNextInQueue()
    {
        // The panel that was closed may have opened a dialog.
        yield return Wait.Until(IsFree);
        // The player may have claimed the daily gift while it was waiting in the queue.
        while (OpenTab == None && !IsClosing && waitingTabs.TryDequeue(out var next))
            if (next != MapTab.DailyGift || Data.sliderData.GetDailySignMustShow()) ShowPanel(next);
    }

    /// <summary>Whether a panel can open: nothing covers the map, and the scene isn't changing.</summary>
    private static bool IsFree() => !StaticUI.Instance.IsSceneCovered && SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true }
        && !AppFacade.Instance.GetSceneLoadManager.IsChangingScene;

    // ---- the map behind the panel ----

    /// <summary>Hides the map and its buttons while a panel is open.</summary>
    private static void HideMap(bool showsQuests)
    {
        // No listener uses the first value. The second value says that a panel is open.
        EventDispatcher.TriggerEvent(GlobalEvents.SliderEventState, showsQuests ? 1 : 0, true);
        EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, false, true);
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 0f);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
        StaticUI.Instance.isMapSidebarShowing = true;
    }

    private static void ShowMap()
    {
        StaticUI.Instance.isMapSidebarShowing = false;
        EventDispatcher.TriggerEvent(GlobalEvents.SliderEventState, 0, false);
        if (SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true }) EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, true, true);
        EventDispatcher.TriggerEvent(GlobalEvents.MapAlphaChange, 1f);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
    }

    // ---- the daily gift ----

    /// <summary>Opens the daily gift as soon as no dialog or panel is open.</summary>
    public void ForcetoShowDailySign() => StartCoroutine(ShowDailyGift());

    private IEnumerator<Wait> ShowDailyGift()
    {
        yield return Wait.Seconds(DailyGiftDelay);
        // The tutorial about the second sub-world is shown before the daily gift.
        yield return Wait.Until(static () => IsFree() && !ArrivalPopups.MustWait);
        if (SceneComponents.Find<MapActivityCanvas>() is { MapSceneGuidIsShowing: true }) yield break;
        // If there are two saved games, the player has to choose one before the gift opens. Otherwise, the gift could be lost with the game that
        // isn't chosen. The service may have reported the second game after the player came to the map.
        if (AppFacade.Instance.GetDataSyncManager.TryOfferChoice())
        {
            ArrivalPopups.TryReserve();
            yield return Wait.Until(IsFree);
        }
        if (Data.sliderData.GetDailySignMustShow()) ShowPanelAndBanOthers(MapTab.DailyGift);
    }
}

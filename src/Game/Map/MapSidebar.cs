using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Slides panels over the map, one at a time. While a panel is open, the map and the buttons around it are hidden.
/// </summary>
public sealed class MapSidebar : Component
{
    private const int None = -1;

    /// <summary>Identifies the quests in reports about clicks.</summary>
    private const int QuestsReportCode = 1;

    private const float ShowDuration = 0.5f, HideDuration = 0.3f;

    /// <summary>In seconds, from the arrival at the map until the gift of the day opens by itself.</summary>
    private const float DailyGiftDelay = 1.5f;

    private readonly Queue<int> waitingTabs = [];
    private readonly Dictionary<MapTab, TabButton> buttons = [];
    private readonly Button dimmer = new() { Name = "Block", Anchor = Fill, Color = Theme.Dimmer, Alpha = 0, Active = false };
    private readonly Node slidingFrame = new("SlideCase") { Anchor = Fill };

    /// <summary>When the open panel began to slide in, in the clock's real time.</summary>
    private double showStart;

    private Coroutine? closing;

    /// <summary>Whether the last request for the server's time succeeded.</summary>
    private bool isServerTimeKnown;

    /// <summary>Tests set tabs of their own.</summary>
    public IReadOnlyList<MapTab> Tabs { get; init; } = MapTab.All;

    /// <summary>The number of the open tab; -1 if none is open.</summary>
    public int OpenTab { get; private set; } = None;

    private bool IsClosing => closing is { IsDone: false };
    private bool IsOpening => Stage.Clock.RealTime - showStart < ShowDuration;

    /// <summary>Where panels come from: just left of the screen, in canvas units.</summary>
    private static float HiddenX => -Stage.Screen.Size.X / Stage.Screen.Size.Y * Canvas.WordGameSize.Y;

    public static Node Create() => Create(new MapSidebar());

    public static Node Create(MapSidebar sidebar)
    {
        sidebar.dimmer.Click = sidebar.CloseUnlessOpening;
        return new Node("Sidebar") { Anchor = Fill, Children = [sidebar.dimmer, sidebar.slidingFrame], Components = [sidebar, new GiftInboxUpdater(sidebar)] };
    }

    /// <summary>Creates the bar with the tabs' buttons.</summary>
    public TabBar CreateTabBar()
    {
        var bar = new TabBar();
        foreach (var tab in Tabs)
            if (tab.Icon is not null) buttons[tab] = bar.Add(tab, () => ClickButton(tab.Number));
        Refresh();
        return bar;
    }

    /// <summary>Returns the tab's button in the bar; null for tabs that are opened from elsewhere.</summary>
    public Button? FindButton(int tab) => buttons.FirstOrDefault(pair => pair.Key.Number == tab).Value;

    /// <summary>Opens the tab's panel, or closes it if it is open already.</summary>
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

    public void ServerTimeReachable(bool isReachable) => isServerTimeKnown = isReachable;

    public static void ShowOfflineMessage() =>
        Toast.Instance?.ShowMessage("No connection.\nPlease try again later.", seconds: 3, ToastPositionEnum.Middle, fontSize: 38);

    public void ShowPanel(int tab)
    {
        if (FindTab(tab) is not { } openedTab || tab == OpenTab) return;
        // The previous panel may still be sliding out.
        closing?.Stop();
        closing = null;
        slidingFrame.DestroyChildrenNow();
        showStart = Stage.Clock.RealTime;
        OpenTab = tab;
        Refresh();
        HideMap(openedTab.ShowsQuests);

        var panel = slidingFrame.Add(openedTab.CreatePanel());
        panel.Get<BasePanel>()?.SetNecessaryElement(this);
        DoubleClickGuard.Protect(panel);
        dimmer.Active = true;
        dimmer.FadeTo(1, HideDuration);
        slidingFrame.Interactable = true;
        slidingFrame.KillTweens();
        slidingFrame.X = HiddenX;
        slidingFrame.MoveTo(Vec2.Zero, ShowDuration).Ease(Ease.CubicOut);
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }

    /// <summary>Opens the tab's panel at once, or after the open one and those requested earlier have closed.</summary>
    public void ShowPanelAndBanOthers(int tab)
    {
        if (OpenTab == None && !IsClosing) ShowPanel(tab);
        else waitingTabs.Enqueue(tab);
    }

    /// <summary>Opens the gift of the day by itself, as soon as no dialog or panel is open. Not if the guide to the daily puzzle is shown instead.</summary>
    public void ForcetoShowDailySign() => StartCoroutine(ShowDailyGift());

    public void HidePanel()
    {
        if (OpenTab == None) return;
        OpenTab = None;
        Refresh();
        slidingFrame.Interactable = false;
        slidingFrame.KillTweens();
        slidingFrame.MoveTo((HiddenX, 0), HideDuration).Ease(Ease.CubicIn);
        dimmer.FadeTo(0, HideDuration);
        closing = StartCoroutine(Close());
        Sound.Instance?.Play(Sound.Others.PanelClose, 1);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.DailySignStateChanged, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, OnDayChanged));
        // Starts the pop-ups that greet the player on the map.
        Data.sliderData.HandleMapUi();
        AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.Normal, OnBackPressed);
    }

    protected override void OnDestroy()
    {
        StaticUI.Instance.OrNull()?.isMapSidebarShowing = false;
        // If the player leaves the map before the lucky wheel stops, the prize is given now. If the game is being closed, the prize is given at
        // the next start: half price for a limited time, for example, could expire while the game is closed.
        if (!Stage.IsQuitting) LuckyWheel.GivePendingPrize();
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.Normal, OnBackPressed);
    }

    private MapTab? FindTab(int number) => Tabs.FirstOrDefault(tab => tab.Number == number);

    /// <summary>Closes the panel. A click while it still slides in is ignored.</summary>
    private void CloseUnlessOpening()
    {
        if (!IsOpening) HidePanel();
    }

    /// <summary>Handles the back key: closes the open tab. While a panel slides in or out, the key does nothing.</summary>
    private bool OnBackPressed()
    {
        if (OpenTab == None) return IsClosing;
        if (!IsOpening) HidePanel();
        return true;
    }

    /// <summary>Hides the map and what surrounds it while a panel is open.</summary>
    private static void HideMap(bool showsQuests)
    {
        // Listeners only use the second value, which says that a panel is open.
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

    /// <summary>Brings the new day's gift and quests to a player who is on the map at midnight.</summary>
    private void OnDayChanged()
    {
        AppFacade.Instance.GetEventQuestManager.GoToMapScene();
        Refresh();
    }

    private void Refresh()
    {
        // When the scene closes, a panel may still raise an event after the buttons were destroyed.
        foreach (var (tab, button) in buttons.Where(static pair => pair.Value.Exists()))
        {
            button.Active = tab.IsAvailable();
            button.BadgeText = tab.GetBadgeText();
            button.IsSelected = tab.Number == OpenTab;
        }
    }

    private IEnumerator<Wait> ShowDailyGift()
    {
        yield return Wait.Seconds(DailyGiftDelay);
        // The guide to the second sub-world comes first.
        yield return Wait.Until(static () => IsFree() && !ArrivalPopups.MustWait);
        if (SceneComponents.Find<MapActivityCanvas>() is { MapSceneGuidIsShowing: true }) yield break;
        // If there are two saved games, the player has to choose one first. Otherwise the gift could be lost with the game that isn't chosen.
        // The service may have reported the second game since the player came to the map.
        if (AppFacade.Instance.GetDataSyncManager.TryOfferChoice())
        {
            ArrivalPopups.TryReserve();
            yield return Wait.Until(IsFree);
        }
        if (Data.sliderData.GetDailySignMustShow()) ShowPanelAndBanOthers(MapTab.DailyGift);
    }

    private IEnumerator<Wait> Close()
    {
        yield return Wait.Seconds(HideDuration);
        slidingFrame.DestroyChildrenNow();
        slidingFrame.Interactable = true;
        dimmer.Active = false;
        ShowMap();
        closing = null;
        if (waitingTabs.Count > 0) StartCoroutine(ShowNextInQueue());
    }

    private IEnumerator<Wait> ShowNextInQueue()
    {
        // The closed panel may have opened a dialog.
        yield return Wait.Until(IsFree);
        // The gift of the day may have been claimed since it was added to the queue.
        while (OpenTab == None && !IsClosing && waitingTabs.TryDequeue(out var next))
            if (next != MapTab.DailyGift || Data.sliderData.GetDailySignMustShow()) ShowPanel(next);
    }

    /// <summary>Whether nothing lies over the map that a panel would cover or interrupt.</summary>
    private static bool IsFree() => !StaticUI.Instance.IsSceneCovered && SceneComponents.Find<MapActivityCanvas>() is not { isShowing: true }
        && !AppFacade.Instance.GetSceneLoadManager.IsChangingScene;
}

namespace Quillet.Game.SideGames;

/// <summary>
/// The pages of the puzzle games' scene. A full page takes the place of all others, and brings them back when it closes; any
/// other page lies over the one below. No pointer reaches them while one comes or goes.
/// </summary>
public sealed partial class PageManager : Component
{
    /// <summary>In the order in which they lie over each other.</summary>
    private readonly List<PageBase> active = [];
    private readonly Dictionary<string, PageBase> cached = [];
    private readonly List<PageHistory> history = [];
    private readonly InputLockManager locks = new();
    private readonly Node pageRoot = new("Pages") { Anchor = Anchor.Fill };
    private readonly Node hiddenPageRoot = new("HiddenPages") { Anchor = Anchor.Fill, Active = false };
    private IDisposable? switching;

    /// <summary>None where there are no pages.</summary>
    public static PageManager? Instance => SceneComponents.Find<PageManager>();

    /// <summary>The home of the scene: where the player chooses what to play.</summary>
    public static string DEFAULT_PAGE_NAME => SideGame.Current?.StartPage ?? "UITileGameStart";

    /// <summary>The page on top.</summary>
    public PageBase? Current => active.Count > 0 ? active[^1] : null;
    /// <summary>What explains the game step by step, while it does.</summary>
    public UITileGameGuide? Guide { get => field.OrNull(); set; }

    /// <summary>For games that keep the pointer away while they move something.</summary>
    public bool SwitchLock
    {
        get => switching is not null;
        set
        {
            if (value) switching ??= locks.AcquireLock();
            else
            {
                switching?.Dispose();
                switching = null;
            }
        }
    }

    /// <summary>The same, counted: each call with true needs one with false.</summary>
    public void SetTransparentShadowActive(bool active)
    {
        if (active) locks.Lock();
        else locks.UnLock();
    }

    public Rect GetUIRect() => pageRoot.Rect;
    public float GetUIWidth() => pageRoot.RealSize.X;
    public float GetUIHeight() => pageRoot.RealSize.Y;

    // ---- what is open ----

    public PageBase? GetActivePage(string pageName) => active.Find(page => page.pageConfig.Name == pageName);
    public int ActivePageCount() => active.Count;
    public PageBase? GetCurrentFullPage() => active.Find(static page => page.isFullPage);
    public string GetCurrentUIName() => Current?.pageConfig.Name ?? "";
    /// <summary>What lies over that page, topmost first.</summary>
    public List<PageBase> GetCoverPage(PageBase targetPage) =>
        active.Contains(targetPage) ? [.. active.AsEnumerable().Reverse().TakeWhile(page => page != targetPage)] : [];

    /// <summary>Whether the player can act on that page: no page, guide, dialog, setting or ad lies over it, nor is another window in front.</summary>
    public bool IsInForeground(PageBase page) => page == Current && Stage.IsInForeground && Guide is null && !StaticUI.Instance.IsSceneCovered;

    // ---- coming and going ----

    /// <summary>An open page comes to the front. Answers before the page is fully open; none when there is no such page.</summary>
    public PageBase? OpenUI(string pageName, object? param = null) => Open(GetPage(pageName, getCache: true), param);
    public PageBase? OpenUIWithoutCache(string pageName, object? param = null) => Open(GetPage(pageName, getCache: false), param);

    public void ClosePage(PageBase page) => StartCoroutine(Locked(Close(page)));

    public void CloseCurrentPage()
    {
        if (Current is { } page) StartCoroutine(CloseTop(page));
    }

    public void BackToHomeUI() => StartCoroutine(Locked(GoHome()));

    /// <summary>Shows all open pages again after <see cref="HideUI"/>.</summary>
    public void ShowUI() => StartCoroutine(Locked(ShowAll()));
    public void HideUI(bool pPlayAnimation) => StartCoroutine(Locked(HideAll(pPlayAnimation)));

    /// <summary>Ends all pages, those that were kept too.</summary>
    public void Uninit() => StartCoroutine(Locked(EndAll()));

    /// <summary>An open one, a kept one, or a new one that isn't open yet.</summary>
    public PageBase? GetPage(string pageName, bool getCache)
    {
        if (GetActivePage(pageName) is { } open) return open;
        if (getCache && cached.TryGetValue(pageName, out var kept)) return kept;
        cached.Remove(pageName);
        var page = PageFactory.CreatePage(pageName, hiddenPageRoot);
        page?.PageAwake();
        if (page is { alwaysInMemory: true }) cached[pageName] = page;
        return page;
    }

    protected override void OnCreate()
    {
        Node.AddComponent(locks);
        Node.Add(pageRoot);
        Node.Add(hiddenPageRoot);
    }

    protected override void OnStart() => AppFacade.Instance.AdditionalGameManager.OnPagesReady();

    protected override void OnEnable()
    {
        // Between two pages that take turns.
        Renderer.Background = "#7f9df0";
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.high, OnBackPressed);
    }

    protected override void OnDisable()
    {
        Renderer.Background = Color.Black;
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.high, OnBackPressed);
    }

    /// <summary>Takes the key as long as there is a page, also where no way leads out by it.</summary>
    private bool OnBackPressed()
    {
        if (Current is not { } page || StaticUI.Instance.IsSettingShowing()) return false;
        if (Stage.Input.IsLocked) return true;
        if (Guide is { } guide) guide.Skip();
        else if (page is { isOpened: true, CanClose: true }) page.CloseButton();
        return true;
    }

    private PageBase? Open(PageBase? page, object? param)
    {
        if (page is not null) StartCoroutine(Locked(page.isOpen ? BringBack(page, param) : Enter(page, param)));
        return page;
    }

    private IEnumerator<Wait> Locked(IEnumerator<Wait> steps)
    {
        using var held = locks.AcquireLock();
        yield return Wait.For(steps);
    }

    private IEnumerator<Wait> BringBack(PageBase page, object? param)
    {
        if (page.isFullPage)
        {
            foreach (var over in GetCoverPage(page)) StartCoroutine(DoClosePage(over, play: false));
            yield break;
        }
        active.Remove(page);
        active.Add(page);
        page.Reopen(param);
    }

    private IEnumerator<Wait> Enter(PageBase page, object? param)
    {
        if (page.isFullPage) PushAll(play: true);
        else Current?.OnCoveredByOtherPage();
        // From home no way leads back.
        if (page.pageConfig.Name == DEFAULT_PAGE_NAME) history.Clear();
        yield return Wait.For(DoOpenPage(page, param, play: true, isBack: false));
    }

    private void PushAll(bool play)
    {
        foreach (var page in active.AsEnumerable().Reverse().ToArray())
        {
            if (page.saveToHistory) history.Add(new(page));
            StartCoroutine(DoClosePage(page, play));
        }
    }

    private IEnumerator<Wait> DoOpenPage(PageBase page, object? param, bool play, bool isBack)
    {
        using var held = locks.AcquireLock();
        if (!active.Contains(page)) active.Add(page);
        Place(page, pageRoot);
        yield return Wait.For(page.OpenPage(param, play, isBack));
    }

    private IEnumerator<Wait> DoClosePage(PageBase page, bool play)
    {
        using var held = locks.AcquireLock();
        active.Remove(page);
        yield return Wait.For(page.ClosePage(play));
        // One that is kept may be open again by now.
        if (page.isOpen || page.Destroyed) yield break;
        Place(page, hiddenPageRoot);
        if (!page.alwaysInMemory) page.Node.Destroy();
    }

    private IEnumerator<Wait> Close(PageBase page)
    {
        if (!page.isOpen)
        {
            KeelLog.Log.Error("pageToClose is not open page:" + page.pageConfig.Name);
            yield break;
        }
        foreach (var over in GetCoverPage(page)) StartCoroutine(DoClosePage(over, play: false));
        yield return Wait.For(CloseTop(page));
    }

    private IEnumerator<Wait> CloseTop(PageBase page) => page.isFullPage ? CloseFull(page) : CloseCover(page);

    private IEnumerator<Wait> CloseCover(PageBase page)
    {
        if (active.Count < 2)
        {
            KeelLog.Log.Error("关闭Cover界面后，无ActivePage");
            yield break;
        }
        active.Remove(page);
        Current!.OnCoverPageRemove(page.pageConfig.Name);
        DoubleClickGuard.Protect(Current.Node);
        yield return Wait.For(DoClosePage(page, play: true));
    }

    /// <summary>What it had pushed away comes back, in the old order.</summary>
    private IEnumerator<Wait> CloseFull(PageBase page)
    {
        StartCoroutine(DoClosePage(page, play: true));
        if (history.Count == 0 || !history[^1].isFullPage)
        {
            KeelLog.Log.Error("History wrong! Prepage is not full page?");
            yield return Wait.For(GoHome());
            yield break;
        }
        yield return Wait.For(Return(history[^1], play: true));
        while (history.Count > 0 && !history[^1].isFullPage) yield return Wait.For(Return(history[^1], play: false));
    }

    private IEnumerator<Wait> Return(PageHistory last, bool play)
    {
        history.Remove(last);
        if (GetPage(last.pageName, getCache: true) is not { } page) yield break;
        if (last.isFullPage || page.IsStillNeedBackByCloseOther()) yield return Wait.For(DoOpenPage(page, last.pageParam, play, isBack: true));
    }

    private IEnumerator<Wait> GoHome()
    {
        if (GetPage(DEFAULT_PAGE_NAME, getCache: true) is { } home) yield return Wait.For(home.isOpen ? BringBack(home, null) : Enter(home, null));
        history.Clear();
    }

    private IEnumerator<Wait> ShowAll()
    {
        foreach (var page in active.ToArray()) yield return Wait.For(page.Show(page.isFullPage));
    }

    private IEnumerator<Wait> HideAll(bool play)
    {
        foreach (var page in active.AsEnumerable().Reverse().ToArray()) yield return Wait.For(page.Hide(play && page.isFullPage));
    }

    private IEnumerator<Wait> EndAll()
    {
        PushAll(play: false);
        yield return Wait.Frame;
        foreach (var page in cached.Values) page.OrNull()?.Node.Destroy();
        cached.Clear();
        history.Clear();
    }

    private static void Place(PageBase page, Node root)
    {
        if (page.Node.Parent != root) page.Node.SetParent(root, keepPlace: false);
        (page.Node.Position, page.Node.Rotation, page.Node.Scale) = (Vec2.Zero, 0, Vec2.One);
    }
}

namespace Quillet.Game.SideGames;

/// <summary>
/// Opens and closes the pages of the puzzle games' scene. A full page replaces all open pages, which open again when it closes. Any other
/// page is a popup over the page below. The pointer is locked while pages open or close.
/// </summary>
public sealed partial class PageManager : Component
{
    /// <summary>The topmost page is last.</summary>
    private readonly List<PageBase> openPages = [];

    /// <summary>Pages that aren't destroyed when they close.</summary>
    private readonly Dictionary<string, PageBase> cachedPages = [];

    /// <summary>The pages that full pages have replaced, the latest last.</summary>
    private readonly List<PageHistory> history = [];

    private readonly InputLockManager inputLocks = new();
    private readonly Node pageRoot = new("Pages") { Anchor = Anchor.Fill };
    private readonly Node hiddenPageRoot = new("HiddenPages") { Anchor = Anchor.Fill, Active = false };

    /// <summary>Null outside the scene of the puzzle games.</summary>
    public static PageManager? Instance => SceneComponents.Find<PageManager>();

    /// <summary>The start page of the game in play.</summary>
    public static string DEFAULT_PAGE_NAME => SideGame.Current?.StartPage ?? "UITileGameStart";

    /// <summary>The topmost page.</summary>
    public PageBase? Current => openPages.Count > 0 ? openPages[^1] : null;

    /// <summary>The tutorial that is running; null if there is none.</summary>
    public UITileGameGuide? Guide { get => field.OrNull(); set; }

    /// <summary>Locks or unlocks the pointer. Calls are counted: each call with true needs one with false.</summary>
    public void SetPointerLocked(bool isLocked)
    {
        if (isLocked) inputLocks.Lock();
        else inputLocks.UnLock();
    }

    // ---- open pages ----

    public PageBase? FindOpenPage(string pageName) => openPages.Find(page => page.pageConfig.Name == pageName);
    public int ActivePageCount() => openPages.Count;
    public PageBase? GetCurrentFullPage() => openPages.Find(static page => page.isFullPage);
    public string GetCurrentUIName() => Current?.pageConfig.Name ?? "";

    /// <summary>Returns the pages above the given one, the topmost first.</summary>
    public List<PageBase> GetPagesAbove(PageBase page) =>
        openPages.Contains(page) ? [.. openPages.AsEnumerable().Reverse().TakeWhile(other => other != page)] : [];

    /// <summary>Returns whether the player can use the page: nothing covers it, and the game's window has the focus.</summary>
    public bool IsInForeground(PageBase page)
    {
        var isCovered = page != Current || Guide is not null || StaticUI.Instance.IsSceneCovered;
        return Stage.IsInForeground && !isCovered;
    }

    // ---- opening and closing ----

    /// <summary>
    /// Opens a page, or brings it to the front if it is already open. Returns the page before its opening animation has ended; null if
    /// there is no such page.
    /// </summary>
    public PageBase? OpenUI(string pageName, object? param = null) => Open(GetOrCreatePage(pageName, useCache: true), param);

    public void ClosePage(PageBase page) => StartCoroutine(RunLocked(CloseWithPopupsAbove(page)));

    public void CloseCurrentPage()
    {
        if (Current is { } page) StartCoroutine(CloseTopmost(page));
    }

    /// <summary>Returns the page if it is open or cached, or else creates it without opening it.</summary>
    /// <param name="useCache">Whether a closed page may be taken from the cache.</param>
    private PageBase? GetOrCreatePage(string pageName, bool useCache)
    {
        if (FindOpenPage(pageName) is { } openPage) return openPage;
        if (useCache && cachedPages.TryGetValue(pageName, out var cachedPage)) return cachedPage;
        cachedPages.Remove(pageName);
        var page = PageFactory.CreatePage(pageName, hiddenPageRoot);
        page?.PageAwake();
        if (page is { alwaysInMemory: true }) cachedPages[pageName] = page;
        return page;
    }

    protected override void OnCreate()
    {
        Node.AddComponent(inputLocks);
        Node.Add(pageRoot);
        Node.Add(hiddenPageRoot);
    }

    protected override void OnStart() => AppFacade.Instance.AdditionalGameManager.OnPagesReady();

    protected override void OnEnable()
    {
        // Visible while one full page replaces another.
        Renderer.BackgroundColor = "#7f9df0";
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    }

    protected override void OnDisable()
    {
        Renderer.BackgroundColor = Color.Black;
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    }

    /// <summary>Handles the back key. While a page is open, the key never reaches other handlers, even if the page can't be closed.</summary>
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
        if (page is null) return null;
        StartCoroutine(RunLocked(page.isOpen ? BringToFront(page, param) : OpenClosedPage(page, param)));
        return page;
    }

    /// <summary>Runs a coroutine with a locked pointer.</summary>
    private IEnumerator<Wait> RunLocked(IEnumerator<Wait> steps)
    {
        using var inputLock = inputLocks.AcquireLock();
        yield return Wait.For(steps);
    }

    /// <summary>Moves an open popup to the front. A full page is always at the bottom, so the popups above it are closed instead.</summary>
    private IEnumerator<Wait> BringToFront(PageBase page, object? param)
    {
        if (page.isFullPage)
        {
            foreach (var pageAbove in GetPagesAbove(page)) StartCoroutine(PlayClosing(pageAbove, isAnimated: false));
            yield break;
        }
        openPages.Remove(page);
        openPages.Add(page);
        page.Reopen(param);
    }

    private IEnumerator<Wait> OpenClosedPage(PageBase page, object? param)
    {
        if (page.isFullPage) MoveAllToHistory(isAnimated: true);
        else Current?.OnCoveredByOtherPage();
        // The player can't go back from the start page to earlier pages.
        if (page.pageConfig.Name == DEFAULT_PAGE_NAME) history.Clear();
        yield return Wait.For(PlayOpening(page, param, isAnimated: true, isReturning: false));
    }

    /// <summary>Closes all pages. Those that can come back are added to the history.</summary>
    /// <param name="isAnimated">Whether closing is animated.</param>
    private void MoveAllToHistory(bool isAnimated)
    {
        foreach (var page in openPages.AsEnumerable().Reverse().ToArray())
        {
            if (page.saveToHistory) history.Add(new(page));
            StartCoroutine(PlayClosing(page, isAnimated));
        }
    }

    private IEnumerator<Wait> PlayOpening(PageBase page, object? param, bool isAnimated, bool isReturning)
    {
        using var inputLock = inputLocks.AcquireLock();
        if (!openPages.Contains(page)) openPages.Add(page);
        MoveTo(pageRoot, page);
        yield return Wait.For(page.OpenPage(param, isAnimated, isReturning));
    }

    private IEnumerator<Wait> PlayClosing(PageBase page, bool isAnimated)
    {
        using var inputLock = inputLocks.AcquireLock();
        openPages.Remove(page);
        yield return Wait.For(page.ClosePage(isAnimated));
        // A cached page may have been opened again during its animation.
        if (page.isOpen || page.IsDestroyed) yield break;
        MoveTo(hiddenPageRoot, page);
        if (!page.alwaysInMemory) page.Node.Destroy();
    }

    /// <summary>Closes a page and all popups above it.</summary>
    private IEnumerator<Wait> CloseWithPopupsAbove(PageBase page)
    {
        if (!page.isOpen)
        {
            KeelLog.Log.Error("pageToClose is not open page:" + page.pageConfig.Name);
            yield break;
        }
        foreach (var pageAbove in GetPagesAbove(page)) StartCoroutine(PlayClosing(pageAbove, isAnimated: false));
        yield return Wait.For(CloseTopmost(page));
    }

    private IEnumerator<Wait> CloseTopmost(PageBase page) => page.isFullPage ? CloseFullPage(page) : ClosePopup(page);

    private IEnumerator<Wait> ClosePopup(PageBase page)
    {
        if (openPages.Count < 2)
        {
            // "No active page after closing the cover page"
            KeelLog.Log.Error("关闭Cover界面后，无ActivePage");
            yield break;
        }
        openPages.Remove(page);
        Current!.OnCoverPageRemove(page.pageConfig.Name);
        DoubleClickGuard.Protect(Current.Node);
        yield return Wait.For(PlayClosing(page, isAnimated: true));
    }

    /// <summary>Closes a full page, and opens the full page that it replaced, together with that page's popups.</summary>
    private IEnumerator<Wait> CloseFullPage(PageBase page)
    {
        StartCoroutine(PlayClosing(page, isAnimated: true));
        if (history.Count == 0 || !history[^1].isFullPage)
        {
            KeelLog.Log.Error("History wrong! Prepage is not full page?");
            yield return Wait.For(OpenHomePage());
            yield break;
        }
        yield return Wait.For(ReopenFromHistory(history[^1], isAnimated: true));
        while (history.Count > 0 && !history[^1].isFullPage) yield return Wait.For(ReopenFromHistory(history[^1], isAnimated: false));
    }

    private IEnumerator<Wait> ReopenFromHistory(PageHistory entry, bool isAnimated)
    {
        history.Remove(entry);
        if (GetOrCreatePage(entry.pageName, useCache: true) is not { } page) yield break;
        if (!entry.isFullPage && !page.IsStillNeedBackByCloseOther()) yield break;
        yield return Wait.For(PlayOpening(page, entry.pageParam, isAnimated, isReturning: true));
    }

    private IEnumerator<Wait> OpenHomePage()
    {
        if (GetOrCreatePage(DEFAULT_PAGE_NAME, useCache: true) is { } home)
            yield return Wait.For(home.isOpen ? BringToFront(home, param: null) : OpenClosedPage(home, param: null));
        history.Clear();
    }

    /// <summary>Moves a page to the root of the visible or of the hidden pages, and resets its transform.</summary>
    private static void MoveTo(Node root, PageBase page)
    {
        if (page.Node.Parent != root) page.Node.SetParent(root, keepWorldPosition: false);
        page.Node.Position = Vec2.Zero;
        page.Node.Rotation = 0;
        page.Node.Scale = Vec2.One;
    }
}

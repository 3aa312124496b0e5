namespace Quillet.Game.SideGames;

/// <summary>
/// Opens and closes the pages of the puzzle games. A page that fills the screen replaces all others, which open again when it closes. Other pages
/// are popups.
/// </summary>
public sealed partial class PageManager : Component
{
    /// <summary>All open pages. The one in front is last.</summary>
    private readonly List<PageBase> openPages = [];

    /// <summary>Closed pages that stay in memory, so that they can be opened again.</summary>
    private readonly Dictionary<string, PageBase> cachedPages = [];

    /// <summary>Pages to which the player can return. The last one opens first.</summary>
    private readonly List<PageHistory> history = [];

    private readonly InputLockManager inputLocks = new();
    private readonly Node pageRoot = new("Pages") { Anchor = Anchor.Fill };
    private readonly Node hiddenPageRoot = new("HiddenPages") { Anchor = Anchor.Fill, Active = false };

    /// <summary>The page manager, or null if the scene of the puzzle games isn't loaded.</summary>
    public static PageManager? Instance => SceneComponents.Find<PageManager>();

    /// <summary>The name of the current game's start page.</summary>
    public static string DEFAULT_PAGE_NAME => SideGame.Current?.StartPage ?? "UITileGameStart";

    /// <summary>The page in front of all others.</summary>
    public PageBase? Current => openPages.Count > 0 ? openPages[^1] : null;

    /// <summary>The tutorial that the player sees now, or null.</summary>
    public UITileGameGuide? Guide { get => field.OrNull(); set; }

    /// <summary>Blocks or allows clicks. Each call that blocks them needs another one that allows them again.</summary>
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

    /// <summary>Returns the pages in front of the given one. The first of them is in front of all others.</summary>
    public List<PageBase> GetPagesAbove(PageBase page) =>
        openPages.Contains(page) ? [.. openPages.AsEnumerable().Reverse().TakeWhile(other => other != page)] : [];

    /// <summary>Returns whether the player can use the page now. Nothing may cover it, and the game's window needs the focus.</summary>
    public bool IsInForeground(PageBase page)
    {
        var isCovered = page != Current || Guide is not null || StaticUI.Instance.IsSceneCovered;
        return Stage.IsInForeground && !isCovered;
    }

    // ---- opening and closing ----

    /// <summary>
    /// Opens a page, or moves it to the front if it is already open. Returns the page before its opening animation has ended. Returns null if there is no page
    /// with this name.
    /// </summary>
    public PageBase? OpenUI(string pageName, object? param = null) => Open(GetOrCreatePage(pageName, useCache: true), param);

    public void ClosePage(PageBase page) => StartCoroutine(RunLocked(CloseWithPopupsAbove(page)));

    public void CloseCurrentPage()
    {
        if (Current is { } page) StartCoroutine(CloseTopmost(page));
    }

    /// <summary>Returns a page by its name. Creates it if necessary, but doesn't open it.</summary>
    /// <param name="useCache">Whether to use a closed page that is still in memory.</param>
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
        // The player sees this colour for a moment when one page replaces another.
        Renderer.BackgroundColor = "#7f9df0";
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    }

    protected override void OnDisable()
    {
        Renderer.BackgroundColor = Color.Black;
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.High, OnBackPressed);
    }

    /// <summary>Handles the back key. It closes the page in front, if this is allowed. While a page is open, nothing else reacts to the key.</summary>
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

    /// <summary>Runs a coroutine, and blocks clicks until it has ended.</summary>
    private IEnumerator<Wait> RunLocked(IEnumerator<Wait> steps)
    {
        using var inputLock = inputLocks.AcquireLock();
        yield return Wait.For(steps);
    }

    /// <summary>Moves an open page to the front. If the page fills the screen, closes the popups above it instead.</summary>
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
        // From the start page, the player can't return to earlier pages.
        if (page.pageConfig.Name == DEFAULT_PAGE_NAME) history.Clear();
        yield return Wait.For(PlayOpening(page, param, isAnimated: true, isReturning: false));
    }

    /// <summary>Closes all pages, and remembers those to which the player can return.</summary>
    /// <param name="isAnimated">Whether the pages disappear with an animation.</param>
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
        // Don't destroy the page if it was opened again during its closing animation.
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

    /// <summary>Closes a page that fills the screen, and opens the page that it had replaced.</summary>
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

    /// <summary>Moves a page to another parent node, and resets its position and scale.</summary>
    private static void MoveTo(Node root, PageBase page)
    {
        if (page.Node.Parent != root) page.Node.SetParent(root, keepWorldPosition: false);
        page.Node.Position = Vec2.Zero;
        page.Node.Rotation = 0;
        page.Node.Scale = Vec2.One;
    }
}

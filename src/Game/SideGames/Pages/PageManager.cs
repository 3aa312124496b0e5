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
    public PageBase? OpenUI(string pageName, object? param = null) => Open(GetOrCreatePage(pageName), param);

    public void ClosePage(PageBase page) => StartCoroutine(RunLocked(CloseWithPopupsAbove(page)));

    public void CloseCurrentPage()
    {
        if (Current is { } page) StartCoroutine(CloseTopmost(page));
    }

    /// <summary>Returns a page by its name. Creates it if necessary, but doesn't open it.</summary>
    private PageBase? GetOrCreatePage(string pageName)
    {
        if (FindOpenPage(pageName) is { } openPage) return openPage;
        if (cachedPages.TryGetValue(pageName, out var cachedPage)) return cachedPage;
        var page = PageFactory.CreatePage(pageName, hiddenPageRoot);
        page?.PageAwake();
        if (page is { alwaysInMemory: true }) cachedPages[pageName] = page;
        return page;
    }

    /// <summary>Blocks or allows clicks. Each call that blocks them needs another one that allows them again.</summary>
    public void SetPointerLocked(bool isLocked)
    {
        if (isLocked) inputLocks.Lock();
        else inputLocks.UnLock();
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
}

namespace Quillet.Game.SideGames;

// The steps by which pages open, close, and replace each other. Clicks are blocked until they have ended.
public sealed partial class PageManager
{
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
            ClosePopupsAbove(page);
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
        ClosePopupsAbove(page);
        yield return Wait.For(CloseTopmost(page));
    }

    /// <summary>Closes all popups above a page at once, without an animation.</summary>
    private void ClosePopupsAbove(PageBase page)
    {
        foreach (var popup in GetPagesAbove(page)) StartCoroutine(PlayClosing(popup, isAnimated: false));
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
        // After this, Current is the page below the popup.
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
        // Also open the popups that were above that page.
        while (history.Count > 0 && !history[^1].isFullPage)
            yield return Wait.For(ReopenFromHistory(history[^1], isAnimated: false));
    }

    private IEnumerator<Wait> ReopenFromHistory(PageHistory entry, bool isAnimated)
    {
        history.Remove(entry);
        if (GetOrCreatePage(entry.pageName) is not { } page) yield break;
        if (!entry.isFullPage && !page.IsStillNeedBackByCloseOther()) yield break;
        yield return Wait.For(PlayOpening(page, entry.pageParam, isAnimated, isReturning: true));
    }

    private IEnumerator<Wait> OpenHomePage()
    {
        if (GetOrCreatePage(DEFAULT_PAGE_NAME) is { } home)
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

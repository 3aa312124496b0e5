namespace Quillet.Game.SideGames;

// Functions that show, hide or destroy all pages at once, and the size of the area in which they appear.
public sealed partial class PageManager
{
    private IDisposable? switchLock;

    /// <summary>Locks the pointer while true.</summary>
    public bool SwitchLock
    {
        get => switchLock is not null;
        set
        {
            if (value) switchLock ??= inputLocks.AcquireLock();
            else
            {
                switchLock?.Dispose();
                switchLock = null;
            }
        }
    }

    public Rect GetUIRect() => pageRoot.Rect;
    public float GetUIWidth() => pageRoot.RealSize.X;
    public float GetUIHeight() => pageRoot.RealSize.Y;

    /// <summary>Like <see cref="OpenUI"/>, but creates a new page even if a closed one is cached.</summary>
    public PageBase? OpenUIWithoutCache(string pageName, object? param = null)
    {
        if (FindOpenPage(pageName) is null) cachedPages.Remove(pageName);
        return OpenUI(pageName, param);
    }

    /// <summary>Opens the start page.</summary>
    public void BackToHomeUI() => StartCoroutine(RunLocked(OpenHomePage()));

    /// <summary>Shows all open pages again after <see cref="HideUI"/>.</summary>
    public void ShowUI() => StartCoroutine(RunLocked(ShowAll()));

    public void HideUI(bool isAnimated) => StartCoroutine(RunLocked(HideAll(isAnimated)));

    /// <summary>Closes and destroys all pages, including cached ones.</summary>
    public void Uninit() => StartCoroutine(RunLocked(DestroyAll()));

    private IEnumerator<Wait> ShowAll()
    {
        foreach (var page in openPages.ToArray()) yield return Wait.For(page.Show(page.isFullPage));
    }

    private IEnumerator<Wait> HideAll(bool isAnimated)
    {
        foreach (var page in openPages.AsEnumerable().Reverse().ToArray())
            yield return Wait.For(page.Hide(isAnimated && page.isFullPage));
    }

    private IEnumerator<Wait> DestroyAll()
    {
        MoveAllToHistory(isAnimated: false);
        yield return Wait.Frame;
        foreach (var page in cachedPages.Values) page.OrNull()?.Node.Destroy();
        cachedPages.Clear();
        history.Clear();
    }
}

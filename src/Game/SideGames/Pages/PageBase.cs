namespace Quillet.Game.SideGames;

/// <summary>
/// The base class of the pages in the puzzle games. A page either fills the screen, or is a popup above another page. Its content is created in
/// <see cref="CreateView"/>.
/// </summary>
public abstract class PageBase : AnimationUI
{
    private Backdrop? backdrop;

    /// <summary>The settings of this page, from the table of pages.</summary>
    public UISystemConfig_Data pageConfig { get; private set; } = new();

    /// <summary>The parameter that the caller passed when opening the page.</summary>
    public object? pageParam { get; private set; }

    /// <summary>Whether the page is open, or still opening. False as soon as the page begins to close.</summary>
    public bool isOpen { get; private set; }

    /// <summary>Whether the page is completely open, after its animation.</summary>
    public bool isOpened { get; private set; }

    /// <summary>Whether the page fills the screen. Other pages are popups.</summary>
    public bool isFullPage => pageConfig.CloseOtherPage;

    /// <summary>Whether the player returns to this page when a page that replaced it closes.</summary>
    public bool saveToHistory => pageConfig.CanBack;

    /// <summary>Whether a closed page stays in memory, so that it can be opened again.</summary>
    public bool alwaysInMemory => pageConfig.NeedCache;

    /// <summary>Whether the page is open, and nothing covers it. The clocks of the games only run while this is true.</summary>
    public bool IsInForeground => isOpened && PageManager.Instance?.IsInForeground(this) == true;

    /// <summary>Whether the player can close the page with the back key.</summary>
    public virtual bool CanClose => true;

    /// <summary>
    /// Creates the content of the page. Pages that fill the screen use the units of <see cref="Canvas.SideGamesSize"/>, which are smaller than those of the
    /// word game. On these pages, put widgets of the word game into a <see cref="ScaledWidgets"/>. Popups use the same units as the word game.
    /// </summary>
    protected virtual Node? CreateView() => null;

    /// <summary>Called once, when the content of the page has been created.</summary>
    protected virtual void OnAwake() { }

    /// <summary>Called each time before the page appears.</summary>
    /// <param name="isReturning">Whether the player returns to this page, because another one has closed.</param>
    protected virtual void OnBeginOpen(bool isReturning) { }

    protected virtual void OnOpened(bool isReturning) { }
    protected virtual void OnBeginClose() { }
    protected virtual void OnClosed() { }

    /// <summary>Called when a page that is already open is opened again, with a new parameter.</summary>
    protected virtual void OnReopen() { }

    protected virtual void RegisterEvents() { }
    protected virtual void UnregisterEvents() { }
    public virtual void OnCoveredByOtherPage() => KeelLog.Log.Info($"{pageConfig.Name} is covered by other page!");
    public virtual void OnCoverPageRemove(string pageName) => KeelLog.Log.Info($"{pageName} cover is removed!");

    /// <summary>Returns whether this popup opens again when the player returns to the page below it.</summary>
    public virtual bool IsStillNeedBackByCloseOther() => true;

    /// <summary>
    /// Called when the player clicks the close button or presses the back key. Pages override this to ask the player first, or to open another page.
    /// </summary>
    public virtual void CloseButton() => Close();

    public void Close()
    {
        if (isOpen) PageManager.Instance?.ClosePage(this);
    }

    public void ClickClose()
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Click, 1);
        CloseButton();
    }

    // ---- called by the PageManager ----

    public void Init(UISystemConfig_Data row)
    {
        pageConfig = row;
        Node.Name = row.Name;
        if (row.MaskAlpha >= 0) backdrop = Node.Add(new Backdrop { Color = Theme.Dimmer with { A = row.MaskAlpha } });
    }

    public void PageAwake() => InvokeSafely(() =>
    {
        if (CreateView() is { } view) AddView(view);
        OnAwake();
    });

    private void AddView(Node view)
    {
        Node.Add(isFullPage ? view : new Canvas("House") { Children = [view] });
        Animator = isFullPage ? FadeAnimation.AddTo(view) : PopupAnimation.AddTo(view);
    }

    public IEnumerator<Wait> OpenPage(object? parameter, bool isAnimated, bool isReturning)
    {
        isOpen = true;
        pageParam = parameter;
        // Move this page to the front first. OnBeginOpen may open dialogs, which have to be above it.
        Node.MoveToFront();
        InvokeSafely(() => OnBeginOpen(isReturning));
        // OnBeginOpen may also start a tutorial on this page. A double click must not end it.
        DoubleClickGuard.Protect(Node);
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageBeginOpen, pageConfig.Name, this);
        InvokeSafely(RegisterEvents);
        yield return Wait.For(Show(isAnimated));
        // Stop if OnBeginOpen has already closed the page again.
        if (!isOpen) yield break;
        InvokeSafely(() => OnOpened(isReturning));
        // OnOpened may have closed the page again. So isOpen can be false here.
        isOpened = isOpen;
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageOpened, pageConfig.Name, this);
    }

    public IEnumerator<Wait> ClosePage(bool isAnimated)
    {
        isOpened = false;
        isOpen = false;
        InvokeSafely(UnregisterEvents);
        InvokeSafely(OnBeginClose);
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageBeginClose, pageConfig.Name, this);
        yield return Wait.For(Hide(isAnimated));
        InvokeSafely(OnClosed);
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageClosed, pageConfig.Name, this);
    }

    public void Reopen(object? parameter)
    {
        pageParam = parameter;
        Node.MoveToFront();
        DoubleClickGuard.Protect(Node);
        InvokeSafely(OnReopen);
    }

    protected override void OnBeginShow(bool isAnimated) => backdrop?.Darken();
    protected override void OnBeginHide(bool isAnimated) => backdrop?.Lighten();
}

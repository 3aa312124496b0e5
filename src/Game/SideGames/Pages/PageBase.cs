namespace Quillet.Game.SideGames;

/// <summary>
/// The base class of the pages in the puzzle games' scene. Like a <see cref="Dialog"/>, a page creates its content in
/// <see cref="CreateView"/>. Its row in the table of pages says whether it fills the screen or is shown as a popup over the page below.
/// </summary>
public abstract class PageBase : AnimationUI
{
    private Backdrop? backdrop;

    /// <summary>The row in the table of pages.</summary>
    public UISystemConfig_Data pageConfig { get; private set; } = new();

    /// <summary>The parameter with which the page was opened last.</summary>
    public object? pageParam { get; private set; }

    /// <summary>Whether the page is open or opening. False as soon as it begins to close.</summary>
    public bool isOpen { get; private set; }

    /// <summary>Whether the page is open and its opening animation has ended.</summary>
    public bool isOpened { get; private set; }

    /// <summary>Whether the page fills the screen. If not, it is a popup.</summary>
    public bool isFullPage => pageConfig.CloseOtherPage;

    /// <summary>Whether the page opens again when the full page that replaced it closes.</summary>
    public bool saveToHistory => pageConfig.CanBack;

    /// <summary>Whether the page isn't destroyed when it closes, because it is used again.</summary>
    public bool alwaysInMemory => pageConfig.NeedCache;

    /// <summary>Whether the page is open and nothing covers it. The clocks of the games run only then.</summary>
    public bool IsInForeground => isOpened && PageManager.Instance?.IsInForeground(this) == true;

    /// <summary>Whether the back key may do what <see cref="CloseButton"/> does.</summary>
    public virtual bool CanClose => true;

    /// <summary>
    /// Creates the content of the page. A full page uses the units of <see cref="Canvas.SideGamesSize"/>, and puts widgets that were made
    /// for the word game into a <see cref="ScaledWidgets"/>. A popup uses the units of the word game, like a dialog.
    /// </summary>
    protected virtual Node? CreateView() => null;

    /// <summary>Called once, after <see cref="CreateView"/>.</summary>
    protected virtual void OnAwake() { }

    /// <summary>Called each time before the page appears.</summary>
    /// <param name="isReturning">Whether the page opens again because the full page that replaced it has closed.</param>
    protected virtual void OnBeginOpen(bool isReturning) { }

    protected virtual void OnOpened(bool isReturning) { }
    protected virtual void OnBeginClose() { }
    protected virtual void OnClosed() { }

    /// <summary>Called when the page was already open and comes to the front with a new <see cref="pageParam"/>.</summary>
    protected virtual void OnReopen() { }

    protected virtual void RegisterEvents() { }
    protected virtual void UnregisterEvents() { }
    public virtual void OnCoveredByOtherPage() => KeelLog.Log.Info($"{pageConfig.Name} is covered by other page!");
    public virtual void OnCoverPageRemove(string pageName) => KeelLog.Log.Info($"{pageName} cover is removed!");

    /// <summary>Returns whether a popup opens again together with the full page below it.</summary>
    public virtual bool IsStillNeedBackByCloseOther() => true;

    /// <summary>Called by the close button and the back key. Pages override this to ask first or to open another page.</summary>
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
        Animator = isFullPage ? AddFadeAnimation(view) : PopupAnimation.AddTo(view);
    }

    public IEnumerator<Wait> OpenPage(object? parameter, bool isAnimated, bool isReturning)
    {
        isOpen = true;
        pageParam = parameter;
        // Dialogs that OnBeginOpen opens must lie in front of the page.
        MoveToFront();
        InvokeSafely(() => OnBeginOpen(isReturning));
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageBeginOpen, pageConfig.Name, this);
        InvokeSafely(RegisterEvents);
        yield return Wait.For(Show(isAnimated));
        // OnBeginOpen may already have closed the page again.
        if (!isOpen) yield break;
        InvokeSafely(() => OnOpened(isReturning));
        // Not always true: OnOpened may have closed the page.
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
        MoveToFront();
        InvokeSafely(OnReopen);
    }

    private void MoveToFront()
    {
        Node.MoveToFront();
        DoubleClickGuard.Protect(Node);
    }

    protected override void OnBeginShow(bool isAnimated) => backdrop?.Darken();
    protected override void OnBeginHide(bool isAnimated) => backdrop?.Lighten();

    /// <summary>Adds the animation of a full page. A new page fades in over the old one, which stays visible until it is covered.</summary>
    private static Animator AddFadeAnimation(Node view)
    {
        const float fadeDuration = 0.2f;
        var animator = view.Get<Animator>() ?? view.Add<Animator>();
        if (!animator.Has("show")) animator.Add("show", CreateFadeIn);
        if (!animator.Has("hide")) animator.Add("hide", () => new Sequence(view).AppendInterval(fadeDuration));
        return animator;

        Sequence CreateFadeIn() => new Sequence(view).Insert(0, () => view.Alpha = 0).Insert(0, view.FadeTo(1, fadeDuration));
    }
}

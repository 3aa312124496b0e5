namespace Quillet.Game.SideGames;

/// <summary>
/// The base of every page of the puzzle games' scene, written like a <see cref="Dialog"/>: a class says in <see cref="CreateView"/>
/// what it shows, and its row in the sheet of pages whether it fills the screen or lies over the page below.
/// </summary>
public abstract class PageBase : AnimationUI
{
    private Backdrop? mask;

    public UISystemConfig_Data pageConfig { get; private set; } = new();
    /// <summary>What the caller handed over when it was opened last.</summary>
    public object? pageParam { get; private set; }

    /// <summary>From the start of opening to the start of closing.</summary>
    public bool isOpen { get; private set; }
    /// <summary>From the end of opening on.</summary>
    public bool isOpened { get; private set; }

    public bool isFullPage => pageConfig.CloseOtherPage;
    public bool saveToHistory => pageConfig.CanBack;
    public bool alwaysInMemory => pageConfig.NeedCache;

    /// <summary>Whether it is open and nothing lies over it. A game's clocks run only then.</summary>
    public bool IsInForeground => isOpened && PageManager.Instance?.IsInForeground(this) == true;

    /// <summary>
    /// What it shows. A full page counts in units of <see cref="Canvas.SideGamesSize"/>, and puts what is made for the word game's larger
    /// ones into a <see cref="ScaledWidgets"/>; any other is a card in those, as a dialog is.
    /// </summary>
    protected virtual Node? CreateView() => null;

    protected virtual void OnAwake() { }
    /// <param name="pIsBack">Whether it comes back because the page that had taken its place has closed.</param>
    protected virtual void OnBeginOpen(bool pIsBack) { }
    protected virtual void OnOpened(bool pIsBack) { }
    protected virtual void OnBeginClose() { }
    protected virtual void OnClosed() { }
    /// <summary>It was open already, and comes to the front with another <see cref="pageParam"/>.</summary>
    protected virtual void OnReopen() { }
    protected virtual void RegisterEvents() { }
    protected virtual void UnregisterEvents() { }
    public virtual void OnCoveredByOtherPage() => KeelLog.Log.Info($"{pageConfig.Name} is covered by other page!");
    public virtual void OnCoverPageRemove(string pPageName) => KeelLog.Log.Info($"{pPageName} cover is removed!");
    /// <summary>Whether it comes back with the full page below it.</summary>
    public virtual bool IsStillNeedBackByCloseOther() => true;

    /// <summary>Whether the back key may do what <see cref="CloseButton"/> does.</summary>
    public virtual bool CanClose => true;
    /// <summary>Its way out: what its close button does, and with it the back key.</summary>
    public virtual void CloseButton() => Close();

    public void Close()
    {
        if (isOpen) PageManager.Instance?.ClosePage(this);
    }

    public void ClickClose()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Click, 1);
        CloseButton();
    }

    // ---- what the page system calls ----

    public void Init(UISystemConfig_Data pPageConfig)
    {
        (pageConfig, Node.Name) = (pPageConfig, pPageConfig.Name);
        if (pPageConfig.MaskAlpha >= 0) mask = Node.Add(new Backdrop { Color = Theme.Dimmer with { A = pPageConfig.MaskAlpha } });
    }

    public void PageAwake() => InvokeSafely(() =>
    {
        if (CreateView() is { } view)
        {
            Node.Add(isFullPage ? view : new Canvas("House") { Children = [view] });
            Animator = isFullPage ? Fade(view) : PopupAnimation.AddTo(view);
        }
        OnAwake();
    });

    public IEnumerator<Wait> OpenPage(object? pPageParam, bool pPlayAnimation, bool pIsBack)
    {
        (isOpen, pageParam) = (true, pPageParam);
        // Dialogs that OnBeginOpen opens must lie in front of the page.
        MoveToFront();
        InvokeSafely(() => OnBeginOpen(pIsBack));
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageBeginOpen, pageConfig.Name, this);
        InvokeSafely(RegisterEvents);
        yield return Wait.For(Show(pPlayAnimation));
        // It may have been closed meanwhile, by its own first steps.
        if (!isOpen) yield break;
        InvokeSafely(() => OnOpened(pIsBack));
        isOpened = isOpen;
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageOpened, pageConfig.Name, this);
    }

    public IEnumerator<Wait> ClosePage(bool pPlayAnimation)
    {
        isOpen = isOpened = false;
        InvokeSafely(UnregisterEvents);
        InvokeSafely(OnBeginClose);
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageBeginClose, pageConfig.Name, this);
        yield return Wait.For(Hide(pPlayAnimation));
        InvokeSafely(OnClosed);
        EventDispatcher.TriggerEvent(GlobalEvents.E_PageClosed, pageConfig.Name, this);
    }

    public void Reopen(object? pPageParam)
    {
        pageParam = pPageParam;
        MoveToFront();
        InvokeSafely(OnReopen);
    }

    public void MoveToFront()
    {
        Node.ToFront();
        DoubleClickGuard.Protect(Node);
    }

    protected override void OnBeginShow(bool pPlayAnimation) => mask?.Darken();
    protected override void OnBeginHide(bool pPlayAnimation) => mask?.Lighten();

    /// <summary>One full page takes the place of another: the new one fades in, and the old one stays until it is covered.</summary>
    private static Animator Fade(Node view)
    {
        const float seconds = 0.2f;
        var clips = view.Get<Animator>() ?? view.Add<Animator>();
        if (!clips.Has("show")) clips.Add("show", () => new Sequence(view).Insert(0, () => view.Alpha = 0).Insert(0, view.FadeTo(1, seconds)));
        if (!clips.Has("hide")) clips.Add("hide", () => new Sequence(view).AppendInterval(seconds));
        return clips;
    }
}

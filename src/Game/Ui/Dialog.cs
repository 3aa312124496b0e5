namespace Quillet.Game;

/// <summary>
/// The base of every dialog. A kind of its own says in <see cref="CreateView"/> what it shows, fills that in
/// <see cref="RefreshData"/> from what the caller handed over, and has its line in <see cref="DialogTemplates"/>.
/// What has to go on when it is done stands in <see cref="OnClosed"/>, which is called once, whatever the way out.
/// </summary>
public abstract class Dialog : Component
{
    private const float ShowTime = 0.5f;
    private const string Idle = nameof(Idle);

    private Backdrop? backdrop;
    private Coroutine? arriving;
    private Coroutine? leaving;
    private bool hidden;
    private int timesShown;

    /// <summary>Plays the clips "show" and "hide". Without it the dialog comes and goes at once.</summary>
    public Animator? anim { get; set; }
    /// <summary>The clip for whose length a closed dialog still stays; none if it goes at once.</summary>
    public string? hidingAnimation { get; set; }

    public DialogType dialogType { get; set; }
    /// <summary>Whether it belongs to its scene: closed, it is only switched off and can be shown again.</summary>
    public bool isStatic { get; set; }
    /// <summary>Whether the back key may close it.</summary>
    public bool canClose { get; set; } = true;

    public DialogData dialogData { get; private set; } = new();
    public DialogParams? dialogParams { get; private set; }

    /// <summary>Cleared when the dialog is shown; callers add theirs to <see cref="DialogController.current"/> right after that.</summary>
    public Action<Dialog>? onDialogOpened { get; set; }
    public Action<Dialog>? onDialogClosed { get; set; }

    public bool isShowing { get; private set; }
    /// <summary>Shown and not closed yet, also while it waits below another dialog.</summary>
    protected bool IsOpen => isShowing || hidden;
    /// <summary>Whether it is still on its way in. The back key waits for that.</summary>
    public bool isAnimPlaying { get; private set; }
    /// <summary>The clip that <see cref="IsIdle"/> met last.</summary>
    public string info { get; private set; } = Idle;

    /// <summary>
    /// What the dialog shows, usually a <see cref="Card"/>. Made once, before any data are there. With nothing to show,
    /// the dialog closes by itself, so that nobody waits for it in vain.
    /// </summary>
    protected virtual Node? CreateView() => null;

    /// <summary>What a tap anywhere does, on one that only shows what the player has by now.</summary>
    protected virtual Action? TapAction => null;

    /// <summary>What lies over the scene behind it.</summary>
    protected virtual Color BackdropColor => Theme.Dimmer;

    public void SetData(DialogData data) => dialogData = data;
    public void SetParam(DialogParams? param) => dialogParams = param;

    /// <summary>The data are there. Called after the dialog was shown, before anybody sees it.</summary>
    public virtual void RefreshData() { }
    /// <summary>It is shown, for the first time or again.</summary>
    protected virtual void ReActive() { }
    /// <summary>It has come to rest.</summary>
    protected virtual void ShowComplete() { }
    /// <summary>It was closed by a button, the back key or code. The dialog below is shown again by now.</summary>
    protected virtual void OnClosed() { }
    /// <summary>A dialog of the scene is switched off.</summary>
    protected virtual void Leave() { }
    /// <summary>It is gone for good.</summary>
    protected virtual void OnDialogDestroy() { }

    public bool IsShowing() => isShowing;
    /// <summary>Whether no clip plays.</summary>
    public bool IsIdle()
    {
        if (anim is null) return true;
        info = anim.IsPlaying ? anim.Current : Idle;
        return info == Idle;
    }

    /// <summary>For buttons that pay: acts once each time the dialog is shown, however often it is pressed.</summary>
    protected Action Once(Action act)
    {
        var last = 0;
        return () =>
        {
            if (!isShowing || last == timesShown) return;
            last = timesShown;
            act();
        };
    }

    public virtual void Show()
    {
        StopLeaving();
        arriving?.Stop();
        hidden = false;
        timesShown++;
        // One that stayed visible below another needs no second entrance.
        var enters = !isShowing;
        Node.Active = Node.Interactable = true;
        backdrop?.Darken();
        ReActive();
        StartWriting();
        isShowing = true;
        if (anim is null) ShowComplete();
        else
        {
            isAnimPlaying = true;
            if (enters) anim.Play("show");
            arriving = After(ShowTime, Arrive);
        }
        Tell(onDialogOpened);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
        if (IsEmpty)
        {
            StartCoroutine(CloseNextFrame());
            return;
        }
        DoubleClickGuard.Protect(Node);
        if (enters) Sound.instance?.Play(Sound.Others.PanelShow, 1);
    }

    /// <summary>Closes it, also while it waits below another dialog. A second call does nothing.</summary>
    public virtual void Close()
    {
        if (!IsOpen) return;
        var seen = isShowing;
        isShowing = isAnimPlaying = hidden = false;
        // While it goes, no second press can do anything.
        Node.Interactable = false;
        arriving?.Stop();
        backdrop?.Lighten();
        if (seen && anim is not null && hidingAnimation is not null)
        {
            StaticUI.Instance.isDialogInClosing = true;
            anim.Play("hide");
            leaving = After(anim.GetDuration(hidingAnimation), DoClose);
        }
        else DoClose();
        Tell(onDialogClosed);
        OnClosed();
        if (seen && !IsEmpty) Sound.instance?.Play(Sound.Others.PanelClose, 1);
    }

    /// <summary>The end of closing: it goes, or is switched off if it belongs to the scene.</summary>
    public void DoClose()
    {
        leaving = null;
        StaticUI.Instance.isDialogInClosing = false;
        if (isStatic)
        {
            Leave();
            Node.Active = false;
        }
        else Node.Destroy();
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
    }

    /// <summary>Makes room for another dialog, without a word to anybody.</summary>
    public void Hide()
    {
        (isShowing, isAnimPlaying, hidden) = (false, false, true);
        Node.Active = false;
    }

    /// <summary>What the close button does, and with it the back key.</summary>
    public virtual void CloseButton() => Close();
    protected virtual void CloseByBackPress() => CloseButton();

    public void ClickClose()
    {
        PlayButton();
        CloseButton();
    }

    public void PlayButton() => Sound.instance?.PlayButton(Sound.Button.Default);

    /// <summary>Takes the key while it shows, also where it doesn't close by it.</summary>
    public virtual bool onBackPressed()
    {
        if (!isShowing) return isAnimPlaying;
        if (canClose && !isAnimPlaying) CloseByBackPress();
        return true;
    }

    protected override void OnCreate()
    {
        if (CreateView() is not { } view) return;
        backdrop = Node.Add(new Backdrop { Color = BackdropColor });
        Node.Add(view);
        if (TapAction is { } end) Node.Add(new Button { Name = "Tap", Anchor = Anchor.Fill, Click = end });
        if (anim is not null) return;
        anim = PopupAnimation.AddTo(view);
        hidingAnimation = "hide";
    }

    // Whoever came into view last is asked first.
    protected override void OnEnable() =>
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.hpp, onBackPressed);

    protected override void OnDisable() =>
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.hpp, onBackPressed);

    protected override void OnDestroy()
    {
        StopLeaving();
        OnDialogDestroy();
    }

    private void StopLeaving()
    {
        if (leaving is null) return;
        leaving.Stop();
        leaving = null;
        StaticUI.Instance.isDialogInClosing = false;
    }

    /// <summary>Whoever is asked for a text can write at once, over what stands there.</summary>
    private void StartWriting()
    {
        if (Node.FindDeep<TextField>() is not { } field) return;
        field.Focus();
        field.SelectAll();
    }

    private void Arrive()
    {
        isAnimPlaying = false;
        ShowComplete();
    }

    private bool IsEmpty => Node.Children.Count == 0;

    private IEnumerator<Wait> CloseNextFrame()
    {
        yield return Wait.Frame;
        CloseButton();
    }

    private void Tell(Action<Dialog>? listeners) => EventController.Notify(listeners, this, static (listener, dialog) => listener(dialog));
}

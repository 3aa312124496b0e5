namespace Quillet.Game;

/// <summary>
/// Base class of all dialogs. A derived class creates its content in <see cref="CreateView"/>, fills it with the caller's data in
/// <see cref="RefreshData"/>, and continues the game in <see cref="OnClosed"/>, which is called exactly once however the player closes the dialog.
/// A dialog with a <see cref="DialogType"/> also needs an entry in <see cref="DialogTemplates"/>.
/// </summary>
public abstract class Dialog : Component
{
    /// <summary>Seconds after which a dialog counts as having appeared completely.</summary>
    private const float ShowDuration = 0.5f;

    private Backdrop? backdrop;

    /// <summary>Plays the clips "show" and "hide"; null for a dialog without content.</summary>
    private Animator? animator;

    /// <summary>Waits until the dialog has appeared.</summary>
    private Coroutine? showWait;

    /// <summary>Waits until the closed dialog has disappeared.</summary>
    private Coroutine? hideWait;

    /// <summary>Whether the dialog is open, but hidden while another one is shown.</summary>
    private bool isHidden;

    /// <summary>How often the dialog was shown.</summary>
    private int showCount;

    public DialogType dialogType { get; set; }

    /// <summary>Whether the dialog is a fixed part of its scene. Closing then only deactivates it, so that it can be shown again.</summary>
    public bool isStatic { get; set; }

    /// <summary>Whether the back key may close the dialog.</summary>
    public bool canClose { get; set; } = true;

    public DialogData dialogData { get; private set; } = new();
    public DialogParams? dialogParams { get; private set; }

    /// <summary>Reset when the dialog is opened, so callers add their handlers to <see cref="DialogController.Current"/> right after that.</summary>
    public Action<Dialog>? onDialogOpened { get; set; }

    /// <summary>Reset when the dialog is opened, like <see cref="onDialogOpened"/>.</summary>
    public Action<Dialog>? onDialogClosed { get; set; }

    public bool isShowing { get; private set; }

    /// <summary>Whether the dialog was shown and not closed yet. It may be hidden while another one is shown.</summary>
    protected bool IsOpen => isShowing || isHidden;

    /// <summary>Whether the dialog is still appearing. The back key can't close it yet.</summary>
    public bool isAnimPlaying { get; private set; }

    private bool IsEmpty => Node.Children.Count == 0;

    /// <summary>
    /// Creates the content, usually a <see cref="Card"/>. Called once, before the dialog has its data. If it returns null, the dialog closes in the
    /// next frame, so that code that waits for it can continue.
    /// </summary>
    protected virtual Node? CreateView() => null;

    /// <summary>
    /// Called when the player clicks anywhere on the dialog. Null for most dialogs; others show a reward that the player already has, and close with
    /// any click.
    /// </summary>
    protected virtual Action? TapAction => null;

    protected virtual Color BackdropColor => Theme.Dimmer;

    public void SetData(DialogData data) => dialogData = data;
    public void SetParam(DialogParams? parameters) => dialogParams = parameters;

    /// <summary>Updates the content with <see cref="dialogData"/>. Called right after <see cref="Show"/>, before the next frame is drawn.</summary>
    public virtual void RefreshData() { }

    /// <summary>Called whenever the dialog is shown, also when it comes back after another one has closed.</summary>
    protected virtual void OnShown() { }

    /// <summary>Called when the dialog has appeared completely.</summary>
    protected virtual void OnAppeared() { }

    /// <summary>
    /// Called when the dialog was closed, by a button, the back key or code. If another dialog was hidden below it, that one is already visible
    /// again.
    /// </summary>
    protected virtual void OnClosed() { }

    /// <summary>Called when a closed dialog with <see cref="isStatic"/> is deactivated.</summary>
    protected virtual void OnDeactivated() { }

    /// <summary>Called when the dialog is destroyed, closed or not.</summary>
    protected virtual void OnDialogDestroy() { }

    public bool IsShowing() => isShowing;

    /// <summary>
    /// Wraps the click handler of a button that gives or costs something. It runs at most once each time the dialog is shown, however often the
    /// button is clicked.
    /// </summary>
    protected Action Once(Action action)
    {
        var lastRun = 0;
        return () =>
        {
            var hasRun = lastRun == showCount;
            if (!isShowing || hasRun) return;
            lastRun = showCount;
            action();
        };
    }

    public virtual void Show()
    {
        CancelRemoval();
        showWait?.Stop();
        isHidden = false;
        showCount++;
        // A dialog that stayed visible behind another one doesn't appear anew.
        var wasVisible = isShowing;
        Node.Interactable = true;
        Node.Active = true;
        backdrop?.Darken();
        OnShown();
        FocusTextField();
        isShowing = true;
        if (animator is null) OnAppeared();
        else
        {
            isAnimPlaying = true;
            if (!wasVisible) animator.Play("show");
            showWait = After(ShowDuration, CompleteShow);
        }
        Notify(onDialogOpened);
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideClose);
        if (IsEmpty)
        {
            StartCoroutine(CloseNextFrame());
            return;
        }
        DoubleClickGuard.Protect(Node);
        if (!wasVisible) Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }

    /// <summary>Closes the dialog, even if it is hidden. Does nothing if it is closed already.</summary>
    public virtual void Close()
    {
        if (!IsOpen) return;
        var wasVisible = isShowing;
        isShowing = false;
        isAnimPlaying = false;
        isHidden = false;
        // Buttons mustn't react any more while the dialog disappears.
        Node.Interactable = false;
        showWait?.Stop();
        backdrop?.Lighten();
        if (wasVisible && animator is not null)
        {
            StaticUI.Instance.isDialogInClosing = true;
            animator.Play("hide");
            hideWait = After(animator.GetDuration("hide"), FinishClosing);
        }
        else FinishClosing();
        Notify(onDialogClosed);
        OnClosed();
        if (wasVisible && !IsEmpty) Sound.Instance?.Play(Sound.Others.PanelClose, 1);
    }

    /// <summary>Hides the dialog while another one is shown. It stays open, and no handlers are called.</summary>
    public void Hide()
    {
        isShowing = false;
        isAnimPlaying = false;
        isHidden = true;
        Node.Active = false;
    }

    /// <summary>Called for the close button and for the back key.</summary>
    public virtual void CloseButton() => Close();

    protected virtual void CloseByBackPress() => CloseButton();

    /// <summary>Closes the dialog with the sound of a click.</summary>
    public void ClickClose()
    {
        PlayButton();
        CloseButton();
    }

    /// <summary>Plays the sound of a click.</summary>
    public void PlayButton() => Sound.Instance?.PlayButton(Sound.Button.Default);

    /// <summary>Handles the back key while the dialog is shown, even if the key may not close it. Returns whether the key was handled.</summary>
    public virtual bool OnBackPressed()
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
        if (TapAction is { } action) Node.Add(new Button { Name = "Tap", Anchor = Anchor.Fill, Click = action });
        animator = PopupAnimation.AddTo(view);
    }

    // Of several listeners with the same priority, the one that was added last gets the key first: the dialog in front.
    protected override void OnEnable() =>
        AppFacade.Instance.GetKeyEventManager?.AddBackPressListener(KeyEventManager.Priority.Dialog, OnBackPressed);

    protected override void OnDisable() =>
        AppFacade.Instance.GetKeyEventManager?.RemoveBackPressListener(KeyEventManager.Priority.Dialog, OnBackPressed);

    protected override void OnDestroy()
    {
        CancelRemoval();
        OnDialogDestroy();
    }

    /// <summary>Destroys a closed dialog, or deactivates it if it is a fixed part of its scene.</summary>
    private void FinishClosing()
    {
        hideWait = null;
        StaticUI.Instance.isDialogInClosing = false;
        if (isStatic)
        {
            OnDeactivated();
            Node.Active = false;
        }
        else Node.Destroy();
        EventDispatcher.TriggerEvent(GlobalEvents.MapHandGuideShow);
    }

    /// <summary>Stops the removal of a closed dialog, because it is shown again or already destroyed.</summary>
    private void CancelRemoval()
    {
        if (hideWait is null) return;
        hideWait.Stop();
        hideWait = null;
        StaticUI.Instance.isDialogInClosing = false;
    }

    /// <summary>Lets the player type into the dialog's text field without clicking it first. What they type replaces its text.</summary>
    private void FocusTextField()
    {
        if (Node.FindDeep<TextField>() is not { } field) return;
        field.Focus();
        field.SelectAll();
    }

    private void CompleteShow()
    {
        isAnimPlaying = false;
        OnAppeared();
    }

    private IEnumerator<Wait> CloseNextFrame()
    {
        yield return Wait.Frame;
        CloseButton();
    }

    private void Notify(Action<Dialog>? handlers) => EventController.Notify(handlers, this, static (handler, dialog) => handler(dialog));
}

namespace Quillet.Game;

/// <summary>
/// Base class of all dialogs. A derived class creates its content in <see cref="CreateView"/>, fills it with data in <see cref="RefreshData"/>, and
/// continues the game in <see cref="OnClosed"/>. A dialog with a <see cref="DialogType"/> also needs an entry in <see cref="DialogTemplates"/>.
/// </summary>
public abstract partial class Dialog : Component
{
    /// <summary>The time in seconds until a dialog has appeared completely.</summary>
    private const float ShowDuration = 0.5f;

    private Backdrop? backdrop;

    /// <summary>Plays the animations "show" and "hide". Null if the dialog has no content.</summary>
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

    /// <summary>Whether the dialog is a fixed part of its scene. Such a dialog isn't destroyed when it closes, so it can be shown again.</summary>
    public bool isStatic { get; set; }

    /// <summary>Whether the back key may close the dialog.</summary>
    public bool canClose { get; set; } = true;

    public DialogData dialogData { get; private set; } = new();
    public DialogParams? dialogParams { get; private set; }

    /// <summary>
    /// Called when the dialog reappears because another one has closed. Add handlers after the dialog was opened, because opening it removes older
    /// ones.
    /// </summary>
    public Action<Dialog>? onDialogOpened { get; set; }

    /// <summary>Called when the dialog closes. Add handlers after the dialog was opened, because opening it removes older ones.</summary>
    public Action<Dialog>? onDialogClosed { get; set; }

    public bool isShowing { get; private set; }

    /// <summary>Whether the dialog was shown and not closed yet. It may be hidden while another one is shown.</summary>
    protected bool IsOpen => isShowing || isHidden;

    /// <summary>Whether the dialog is still appearing. During that time, the back key can't close it.</summary>
    public bool isAnimPlaying { get; private set; }

    private bool IsEmpty => Node.Children.Count == 0;
    private static KeyEventManager? Keys => AppFacade.Instance.GetKeyEventManager;

    /// <summary>
    /// Creates the dialog's content, usually a <see cref="Card"/>. Called once, before the dialog has its data. A dialog without content (null) closes
    /// in the next frame, so that code that waits for the dialog can continue.
    /// </summary>
    protected virtual Node? CreateView() => null;

    /// <summary>
    /// Called when the player clicks anywhere, even beside the dialog's card. Null if such clicks do nothing, as in most dialogs. Some dialogs only show a
    /// reward that the player already has. They use this, so that any click closes them.
    /// </summary>
    protected virtual Action? TapAction => null;

    protected virtual Color BackdropColor => Theme.Dimmer;

    public void SetData(DialogData data) => dialogData = data;
    public void SetParam(DialogParams? parameters) => dialogParams = parameters;

    /// <summary>Updates the content with <see cref="dialogData"/>. Called right after <see cref="Show"/>, before the next frame is drawn.</summary>
    public virtual void RefreshData() { }

    /// <summary>Called whenever the dialog is shown, including when it reappears because another dialog has closed.</summary>
    protected virtual void OnShown() { }

    /// <summary>Called when the dialog has appeared completely.</summary>
    protected virtual void OnAppeared() { }

    /// <summary>
    /// Called exactly once when the dialog was closed by a button, the back key or code. If another dialog was hidden below this one, it is already
    /// visible again.
    /// </summary>
    protected virtual void OnClosed() { }

    /// <summary>Called when a dialog that is a fixed part of its scene has closed and is deactivated.</summary>
    protected virtual void OnDeactivated() { }

    /// <summary>Called when the dialog is destroyed, even if it was never closed.</summary>
    protected virtual void OnDialogDestroy() { }

    public bool IsShowing() => isShowing;

    /// <summary>
    /// Returns a click handler that runs the action only once each time the dialog is shown. A double click then can't pay or reward the player
    /// twice.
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
        // A dialog that was still visible behind another one needs no animation to appear.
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

    /// <summary>Hides the dialog while another one is shown. The hidden dialog stays open, so the handlers for closing aren't called.</summary>
    public void Hide()
    {
        isShowing = false;
        isAnimPlaying = false;
        isHidden = true;
        Node.Active = false;
    }

    /// <summary>
    /// Closes the dialog when the player clicks its close button or presses the back key. Some dialogs then do more than in <see cref="Close"/>, such as
    /// offer a video, or refuse to close.
    /// </summary>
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

    /// <summary>
    /// Closes the dialog when the player presses the back key, if that is allowed. Returns whether the key was handled. While the dialog is shown, this
    /// is always the case, even if the key may not close it.
    /// </summary>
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

    // Of several listeners with the same priority, the one that was added last gets the back key first. So the key closes the front-most dialog.
    protected override void OnEnable() => Keys?.AddBackPressListener(KeyEventManager.Priority.Dialog, OnBackPressed);

    protected override void OnDisable() => Keys?.RemoveBackPressListener(KeyEventManager.Priority.Dialog, OnBackPressed);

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

    /// <summary>Keeps a closed dialog from being removed, because it is shown again or already destroyed.</summary>
    private void CancelRemoval()
    {
        if (hideWait is null) return;
        hideWait.Stop();
        hideWait = null;
        StaticUI.Instance.isDialogInClosing = false;
    }

    /// <summary>Puts the cursor into the dialog's text field and selects its text, so that the player can type at once.</summary>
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

    private void Notify(Action<Dialog>? handlers) =>
        EventController.Notify(handlers, this, static (handler, dialog) => handler(dialog));
}

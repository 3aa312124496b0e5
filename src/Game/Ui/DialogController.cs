namespace Quillet.Game;

/// <summary>Shows the dialogs of a scene. Open dialogs are kept in a stack: when the one on top closes, the one below is shown again.</summary>
public sealed class DialogController : Component
{
    /// <summary>The open dialogs. The last one is on top.</summary>
    private readonly List<Dialog> dialogs = [];

    private bool isClosingAll;

    /// <summary>The controller of the active scene; null if the scene can't show dialogs.</summary>
    public static DialogController? Instance => SceneComponents.Find<DialogController>();

    /// <summary>The dialog in front of all others; null if no dialog is shown.</summary>
    public Dialog? Current
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>The functions that create the dialogs, by the dialog's type.</summary>
    public IReadOnlyDictionary<DialogType, Func<Dialog>> baseDialogs { get; set; } = DialogTemplates.All;

    /// <summary>Dialogs that are a fixed part of the scene. They are shown instead of new dialogs of the same type.</summary>
    public IReadOnlyList<Dialog> StaticDialogs { get; set; } = [];

    /// <summary>A node that is disabled while any dialog is open.</summary>
    public Node? NodeBehindDialogs { get; set; }

    /// <summary>Called when the last open dialog has closed.</summary>
    public Action? AllDialogsClosed { get; set; }

    public void ShowDialog(DialogType type, DialogParams? parameters = null) =>
        ShowDialog(type, DialogShow.STACK, parameters);

    public void ShowDialog(DialogType type, DialogShow option, DialogParams? parameters = null) =>
        ShowDialog(type, option, new DialogData(), parameters);

    /// <summary>
    /// Shows the dialog of a type. Does nothing if this dialog is already open, even if it is hidden at the moment. If the type has no dialog,
    /// <see cref="DialogData.OnClosed"/> is called at once, so that the caller can continue.
    /// </summary>
    public void ShowDialog(DialogType type, DialogShow option, DialogData data, DialogParams? parameters = null)
    {
        if (isClosingAll || dialogs.Exists(open => open.Exists() && open.dialogType == type)) return;
        if (GetDialog(type) is not { } dialog)
        {
            data.OnClosed?.Invoke();
            return;
        }
        dialog.SetData(data);
        dialog.SetParam(parameters);
        ShowDialog(dialog, option);
        dialog.RefreshData();
    }

    /// <summary>Shows a new dialog that has no <see cref="DialogType"/>.</summary>
    public T Open<T>(T dialog, DialogShow option = DialogShow.STACK) where T : Dialog
    {
        dialog.dialogType = DialogType.None;
        Node.Add(new Node(dialog.GetType().Name) { Anchor = Anchor.Fill, Active = false, Components = [dialog] });
        ShowDialog(dialog, option);
        return dialog;
    }

    public void ShowDialog(Dialog? dialog, DialogShow option)
    {
        if (isClosingAll || !dialog.Exists()) return;
        if (Current is { } open && open != dialog)
        {
            if (option == DialogShow.DONT_SHOW_IF_OTHERS_SHOWING)
            {
                if (!dialog.isStatic) dialog.Node.Destroy();
                return;
            }
            if (option == DialogShow.REPLACE_CURRENT) open.Close();
            else if (option == DialogShow.STACK) open.Hide();
        }
        dialog.onDialogOpened = null;
        dialog.onDialogClosed = OnDialogClosed;
        dialogs.Remove(dialog);
        dialogs.Add(dialog);
        if (dialog.Node.Parent == Node) dialog.Node.MoveToFront();
        Present(dialog);
    }

    /// <summary>Returns the scene's own dialog of a type, or else creates a hidden one. Returns null if the type has no dialog.</summary>
    public Dialog? GetDialog(DialogType type)
    {
        foreach (var staticDialog in StaticDialogs)
            if (staticDialog.Exists() && staticDialog.dialogType == type) return staticDialog;
        if (!baseDialogs.TryGetValue(type, out var createDialog)) return null;
        try
        {
            var dialog = createDialog();
            dialog.dialogType = type;
            // The node stays inactive until the dialog is shown. Otherwise, OnCreate would run too early and its coroutines would be stopped.
            Node.Add(new Node($"{type}") { Anchor = Anchor.Fill, Active = false, Components = [dialog] });
            return dialog;
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return null;
        }
    }

    public void CloseCurrentDialog() => Current?.Close();

    public bool IsDialogShowing() => Current is not null;
    public bool IsDialogShowing(DialogType type) => Current?.dialogType == type;

    /// <summary>Closes all dialogs before the scene ends, including hidden ones. Their handlers can't open new dialogs.</summary>
    public void CloseAll()
    {
        isClosingAll = true;
        var openDialogs = dialogs.ToArray();
        // The list is cleared first. Otherwise, closing a dialog would show the one below it again.
        Release();
        foreach (var dialog in openDialogs.Reverse())
        {
            // If closing one dialog fails, the others must still be closed, and the next scene must still open.
            try { dialog.OrNull()?.Close(); }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
        Release();
        isClosingAll = false;
    }

    /// <summary>Forgets all open dialogs without closing them. They are destroyed with the scene.</summary>
    public void Release()
    {
        Current = null;
        dialogs.Clear();
        UpdateNodeBehindDialogs();
    }

    // If the current dialog was destroyed without being closed, shows the one below it.
    protected override void OnUpdate()
    {
        if (Current is null && dialogs.Count > 0) ShowTop();
    }

    private void OnDialogClosed(Dialog dialog)
    {
        var wasOpen = dialogs.Remove(dialog);
        if (Current is not null && Current != dialog) return;
        Current = null;
        if (wasOpen) ShowTop();
    }

    /// <summary>Shows the dialog that is on top of the stack, or reports that the stack is empty.</summary>
    private void ShowTop()
    {
        dialogs.RemoveAll(static dialog => !dialog.Exists());
        if (dialogs.Count > 0) Present(dialogs[^1]);
        else
        {
            UpdateNodeBehindDialogs();
            AllDialogsClosed?.Invoke();
        }
    }

    private void Present(Dialog dialog)
    {
        Current = dialog;
        UpdateNodeBehindDialogs();
        dialog.Show();
    }

    private void UpdateNodeBehindDialogs() => NodeBehindDialogs.OrNull()?.Interactable = dialogs.Count == 0;
}

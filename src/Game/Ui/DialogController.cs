namespace Quillet.Game;

/// <summary>
/// The dialogs of a scene. The open ones are kept in a stack; when the one on top closes, the one below is shown again.
/// </summary>
public sealed class DialogController : Component
{
    private readonly List<Dialog> dialogs = [];
    private bool leaving;

    /// <summary>That of the active scene; none where no dialogs can be shown.</summary>
    public static DialogController? instance => SceneComponents.Find<DialogController>();

    /// <summary>The dialog that was shown last and isn't closed yet.</summary>
    public Dialog? current
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>Makes a dialog of each kind.</summary>
    public IReadOnlyDictionary<DialogType, Func<Dialog>> baseDialogs { get; set; } = DialogTemplates.All;

    /// <summary>Dialogs that live in the scene and are shown in place of new ones of their kind.</summary>
    public IReadOnlyList<Dialog> staticDialogs { get; set; } = [];

    /// <summary>Can't be used while any dialog is open.</summary>
    public Node? togetherCanvas { get; set; }

    /// <summary>Raised when the last open dialog has closed.</summary>
    public Action? onDialogsClosed { get; set; }

    public void ShowDialog(DialogType type, DialogParams? param = null) => ShowDialog(type, DialogShow.STACK, param);

    public void ShowDialog(DialogType type, DialogShow option, DialogParams? param = null) =>
        ShowDialog(type, option, new DialogData(), param);

    /// <summary>Does nothing while a dialog of that kind is open or waits below others. Where there is none, whoever asks goes on at once.</summary>
    public void ShowDialog(DialogType type, DialogShow option, DialogData data, DialogParams? param = null)
    {
        if (leaving || dialogs.Exists(open => open.Exists() && open.dialogType == type)) return;
        if (GetDialog(type) is not { } dialog)
        {
            data.ondialogclosed?.Invoke();
            return;
        }
        dialog.SetData(data);
        dialog.SetParam(param);
        ShowDialog(dialog, option);
        dialog.RefreshData();
    }

    /// <summary>Shows a dialog that was made for this one occasion.</summary>
    public T Open<T>(T dialog, DialogShow option = DialogShow.STACK) where T : Dialog
    {
        dialog.dialogType = DialogType.None;
        Node.Add(new Node(dialog.GetType().Name) { Anchor = Anchor.Fill, Active = false, Components = [dialog] });
        ShowDialog(dialog, option);
        return dialog;
    }

    public void ShowDialog(Dialog? dialog, DialogShow option)
    {
        if (leaving || !dialog.Exists()) return;
        if (current is { } open && open != dialog)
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
        dialog.onDialogClosed = OnOneDialogClosed;
        dialogs.Remove(dialog);
        dialogs.Add(dialog);
        if (dialog.Node.Parent == Node) dialog.Node.ToFront();
        Present(dialog);
    }

    /// <summary>The scene's own one of that kind, or a new one, not shown yet; none if it can't be made.</summary>
    public Dialog? GetDialog(DialogType type)
    {
        foreach (var known in staticDialogs)
            if (known.Exists() && known.dialogType == type) return known;
        if (!baseDialogs.TryGetValue(type, out var make)) return null;
        try
        {
            var dialog = make();
            dialog.dialogType = type;
            // It is made when it is first shown: what it begins then goes on.
            Node.Add(new Node($"{type}") { Anchor = Anchor.Fill, Active = false, Components = [dialog] });
            return dialog;
        }
        catch (Exception error)
        {
            KeelLog.Log.Exception(error);
            return null;
        }
    }

    public void CloseCurrentDialog() => current?.Close();

    public bool IsDialogShowing() => current is not null;
    public bool IsDialogShowing(DialogType type) => current?.dialogType == type;

    /// <summary>The scene goes. Every dialog ends, those below others too, and whatever follows that opens no other.</summary>
    public void CloseAll()
    {
        leaving = true;
        var open = dialogs.ToArray();
        // First, so that those below don't come up once more.
        Release();
        foreach (var dialog in open.Reverse())
        {
            // What follows one of them may fail: the others end, and the next scene opens.
            try { dialog.OrNull()?.Close(); }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
        Release();
        leaving = false;
    }

    /// <summary>Forgets all open dialogs: the scene goes, and they with it.</summary>
    public void Release()
    {
        current = null;
        dialogs.Clear();
        UpdateLock();
    }

    // A dialog can go with its node, without having been closed.
    protected override void OnUpdate()
    {
        if (current is null && dialogs.Count > 0) ShowTop();
    }

    private void OnOneDialogClosed(Dialog dialog)
    {
        var wasOpen = dialogs.Remove(dialog);
        if (current is not null && current != dialog) return;
        current = null;
        if (wasOpen) ShowTop();
    }

    /// <summary>Shows the dialog that is on top now, or tells that there is none left.</summary>
    private void ShowTop()
    {
        dialogs.RemoveAll(static dialog => !dialog.Exists());
        if (dialogs.Count > 0) Present(dialogs[^1]);
        else
        {
            UpdateLock();
            onDialogsClosed?.Invoke();
        }
    }

    private void Present(Dialog dialog)
    {
        current = dialog;
        UpdateLock();
        dialog.Show();
    }

    private void UpdateLock() => togetherCanvas.OrNull()?.Interactable = dialogs.Count == 0;
}

namespace Quillet.Desktop.Robots;

/// <summary>Notices each dialog that opens, and whether the game has opened it by itself.</summary>
/// <param name="clock">Returns the time in seconds by which <paramref name="maxInputDelay"/> is measured.</param>
/// <param name="maxInputDelay">If a dialog opens more than this many seconds after the last input, the game has opened it by itself.</param>
/// <param name="onOpened">Called for each dialog that opens. The second argument is whether the game has opened the dialog by itself.</param>
internal sealed class DialogWatcher(Func<double> clock, float maxInputDelay, Action<Dialog, bool> onOpened)
{
    /// <summary>Watches the dialogs until the game is closed.</summary>
    public IEnumerator<Wait> Watch()
    {
        Dialog? lastDialog = null;
        var lastInputTime = 0.0;
        while (true)
        {
            yield return Wait.Frame;
            if (Stage.Input.WasAnythingPressed) lastInputTime = clock();
            var dialog = DialogController.Instance?.Current;
            if (dialog == lastDialog) continue;
            lastDialog = dialog;
            if (dialog is not null) onOpened(dialog, clock() - lastInputTime > maxInputDelay);
        }
    }
}

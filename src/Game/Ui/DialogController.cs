namespace Quillet.Game;

/// <summary>The dialogs of the active scene.</summary>
public sealed class DialogController : Component
{
    /// <summary>None where no dialogs can be shown.</summary>
    public static DialogController? instance => null;

    public Dialog? current { get; private set; }

    public void ShowDialog(DialogType type) => KeelLog.Log.Info($"There is no dialog {type} yet");

    /// <summary>Forgets all open dialogs.</summary>
    public void Release() => current = null;
}

namespace Quillet.Game;

/// <summary>
/// Shows a message if stored data was damaged and replaced, or if progress can't be saved. In both cases the player can go on playing. Everything is saved
/// as soon as that is possible again.
/// </summary>
public sealed class StorageErrorNotifier : Component
{
    private bool hasShownWriteError;
    private bool hasShownGameDamage;
    private bool hasShownServiceDamage;

    protected override void OnUpdate()
    {
        if (!hasShownGameDamage && Stage.Store.DamagedFolder is { } gameFolder)
            hasShownGameDamage = TryShowDamage("Your saved game was damaged and couldn't be read, so you'll have to start again.", gameFolder);
        if (!hasShownServiceDamage && ServiceConnection.DamagedFolder is { } serviceFolder)
            hasShownServiceDamage = TryShowDamage(
                "Your list of friends and the tournament were damaged, so both start again. Your levels and coins are all there.", serviceFolder);
        if (hasShownWriteError || Stage.Store.WriteError is null || Toast.Instance is not { } toast) return;
        hasShownWriteError = true;
        toast.ShowMessage("Your progress can't be saved now. Is the disk full?", 6, ToastPositionEnum.Middle);
    }

    /// <summary>Allows a new error message once saving works again, because the disk may fill up a second time.</summary>
    protected override void OnFocus(bool focused) => hasShownWriteError &= Stage.Store.WriteError is not null;

    /// <summary>Opens a dialog about damaged data. Returns false while the game is starting or another dialog is open.</summary>
    private static bool TryShowDamage(string message, string folder)
    {
        if (Stage.Scenes.Active is "" or SceneNames.Init || DialogController.Instance is not { Current: null } dialogs) return false;
        dialogs.Open(new DamageDialog(message, Path.GetFileName(folder)));
        return true;
    }

    /// <param name="folder">The name of the folder to which the damaged files were moved.</param>
    private sealed class DamageDialog(string message, string folder) : Dialog
    {
        protected override Node CreateView() => new Card("A new start", Theme.Coral)
        {
            Children = [
                new Paragraph(message),
                new Paragraph($"What was left of it is kept in the folder\n{folder}") { TextSize = Theme.Small, Color = Theme.SoftInk },
                new Button(Theme.Green, "Continue") { Name = "Ok", Click = ClickClose },
            ],
        };
    }
}

namespace Quillet.Game;

/// <summary>
/// Tells the player, once each, that the game had to start anew, and that nothing can be kept.
/// It plays on, and keeps everything again when it can.
/// </summary>
public sealed class StorageErrorNotifier : Component
{
    private bool told, toldOfDamage, toldOfService;

    protected override void OnUpdate()
    {
        if (!toldOfDamage && Stage.Store.DamagedFolder is { } folder)
            toldOfDamage = TellOfDamage("Your saved game was damaged and couldn't be read, so you'll have to start again.", folder);
        if (!toldOfService && ServiceConnection.DamagedFolder is { } other)
            toldOfService = TellOfDamage(
                "Your list of friends and the tournament were damaged, so both start again. Your levels and coins are all there.", other);
        if (told || Stage.Store.WriteError is null || Toast.instance is not { } toast) return;
        told = true;
        toast.ShowMessage("Your progress can't be saved now. Is the disk full?", 6, ToastPositionEnum.middle);
    }

    /// <summary>On another day the disk may be full again.</summary>
    protected override void OnFocus(bool focused) => told &= Stage.Store.WriteError is not null;

    /// <summary>Answers whether this was a good moment for it.</summary>
    private static bool TellOfDamage(string what, string folder)
    {
        if (Stage.Scenes.Active is "" or SceneNames.Init || DialogController.instance is not { current: null } dialogs) return false;
        dialogs.Open(new DamageDialog(what, Path.GetFileName(folder)));
        return true;
    }

    /// <param name="folder">Beside the new data.</param>
    private sealed class DamageDialog(string what, string folder) : Dialog
    {
        protected override Node CreateView() => new Card("A new start", Theme.Coral)
        {
            Children = [
                new Paragraph(what),
                new Paragraph($"What was left of it is kept in the folder\n{folder}") { TextSize = Theme.Small, Color = Theme.SoftInk },
                new Button(Theme.Green, "Continue") { Name = "Ok", Click = ClickClose },
            ],
        };
    }
}

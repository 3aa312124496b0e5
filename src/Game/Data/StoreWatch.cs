namespace Quillet.Game;

/// <summary>Tells the player, once each, that the game had to start anew, and that nothing can be kept. It plays on, and keeps everything again when it can.</summary>
public sealed class StoreWatch : Component
{
    private bool told, toldOfDamage;

    protected override void OnStep()
    {
        if (!toldOfDamage && Stage.Store.Damaged is { } folder) TellOfDamage(folder);
        if (told || Stage.Store.Fault is null || Toast.instance is not { } toast) return;
        told = true;
        toast.ShowMessage("Your progress can't be saved now. Is the disk full?", 6, ToastPositionEnum.middle);
    }

    private void TellOfDamage(string folder)
    {
        if (Stage.Scenes.Active is "" or SceneNames.Init || DialogController.instance is not { current: null } dialogs) return;
        toldOfDamage = true;
        dialogs.Open(new DamageDialog(Path.GetFileName(folder)));
    }

    /// <param name="folder">Beside the new data.</param>
    private sealed class DamageDialog(string folder) : Dialog
    {
        protected override Node View() => new Card("A new start", Theme.Coral)
        {
            Children = [
                new Paragraph("Your saved game was damaged and couldn't be read, so you begin anew."),
                new Paragraph($"What was left of it is kept in the folder\n{folder}") { TextSize = Theme.Small, Color = Theme.SoftInk },
                new Button(Theme.Green, "Go on") { Name = "Ok", Click = ClickClose },
            ],
        };
    }
}

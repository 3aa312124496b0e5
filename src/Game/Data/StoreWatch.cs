namespace Quillet.Game;

/// <summary>Tells the player, once, that nothing can be kept. The game plays on, and keeps everything again when it can.</summary>
public sealed class StoreWatch : Component
{
    private bool told;

    protected override void OnStep()
    {
        if (told || Stage.Store.Fault is null || Toast.instance is not { } toast) return;
        told = true;
        toast.ShowMessage("Your progress can't be saved now. Is the disk full?", 6, ToastPositionEnum.middle);
    }
}

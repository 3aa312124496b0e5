namespace Quillet.Game;

/// <summary>Opens when all unlocked gardens are finished, and tells the player how to unlock the next one.</summary>
/// <param name="level">The number of the classic level that unlocks the next garden; null if there are no more gardens.</param>
public sealed class ButterflyUnlockTipDialog(int? level) : Dialog
{
    protected override Node CreateView() => new Card("All caught!", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-bouquet", Size = (150, 150) },
            new Paragraph(level is { } number ? $"Level {number:N0} on the map opens the next garden." : "You've been through all the gardens. Well done!"),
            new Button(Theme.Green, "To the map") { Name = "GoToMap", Click = Once(GoToMap) },
        ],
    };

    private void GoToMap()
    {
        Close();
        SceneComponents.Find<ButterflyMapNewController>()?.QuitButterFly();
    }
}

namespace Quillet.Game;

/// <summary>All open gardens are done.</summary>
/// <param name="level">The level of the road that opens the next one; none if there is no other yet.</param>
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

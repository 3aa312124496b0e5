namespace Quillet.Game;

/// <summary>Announces that the player has unlocked a new garden by reaching a new part of the main map.</summary>
public sealed class ButterflyUnlockDialog : Dialog
{
    protected override Node CreateView() => new Card("A new garden!", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "ui/icon-butterfly", Size = (150, 150) },
            new Paragraph("New butterflies are waiting there to be caught."),
            new ButtonRow(new Button(Theme.Green, "Visit") { Name = "Visit", Click = Once(Visit) }),
        ],
    };

    private void Visit()
    {
        Close();
        Data.PlayerData.IsButterflyHasNewUnlock = false;
        ButterflyMapNewController.EnterMap();
    }
}

namespace Quillet.Game;

/// <summary>
/// Stands in for a kind of dialog that isn't made yet. Developers see its name; for players it is empty, and so closes
/// by itself.
/// </summary>
public sealed class UnbuiltDialog(bool seen) : Dialog
{
    public bool Seen => seen;

    protected override Node? View() => !seen ? null : new Card("To be made", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Label { Text = $"{dialogType}", TextSize = Theme.Heading, Color = Theme.Ink, Size = (Card.Inside, 60), BestFitFrom = Theme.Small },
            new Button(Theme.Blue, "Go on") { Click = ClickClose },
        ],
    };

    protected override void OnClosed() => dialogData.ondialogclosed?.Invoke();
}

/*
 * Shows a card with a picture, a text and a button that leads to the gardens. The dialog can end
 * in two ways: ClickGo enters the garden map, while closing it otherwise invokes the caller's
 * OnClosed.
 */
namespace Quillet.Game;

/// <summary>Introduces the gardens as an activity on the map.</summary>
public sealed class ActivityButterflyDialog : Dialog
{
    /// <summary>The number of the gardens in <see cref="ReportDataManager.PlayerClickDesDialogGo"/>.</summary>
    private const int ReportType = 3;

    private bool isGoingToGardens;

    protected override Node CreateView() => new Card(LanguageManager.Get("Gift_Box_Title1"), Theme.Green)
    {
        Close = ClickClose,
        Children = [
            new Node
            {
                Size = (Card.InnerWidth, 230),
                Children = [new Panel { Picture = "ui/glow", Size = (330, 330) }, new Panel { Picture = "ui/icon-butterfly", Size = (190, 190) }],
            },
            new Paragraph(LanguageManager.Get("Gift_Box_Des1")),
            new Button(Theme.Green, "Let's see") { Name = "Go", Click = Once(ClickGo) },
        ],
    };

    protected override void OnClosed()
    {
        if (!isGoingToGardens) dialogData.OnClosed?.Invoke();
    }

    private void ClickGo()
    {
        // Must be set before Close, because OnClosed reads it to tell whether the player is
        // leaving for the gardens and the caller's OnClosed must be skipped.
        isGoingToGardens = true;
        PlayButton();
        dialogData.DialogGoToScene?.Invoke();
        ReportDataManager.PlayerClickDesDialogGo(ReportType);
        Close();
        ButterflyMapNewController.EnterMap();
    }
}

namespace Quillet.Game;

/// <summary>Introduces the gardens as an activity of the map, and leads there.</summary>
public sealed class ActivityButterflyDialog : Dialog
{
    /// <summary>What reports call them among the activities.</summary>
    private const int Kind = 3;

    private bool goes;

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
        if (!goes) dialogData.ondialogclosed?.Invoke();
    }

    private void ClickGo()
    {
        goes = true;
        PlayButton();
        dialogData.DialogGoToScene?.Invoke();
        ReportDataManager.PlayerClickDesDialogGo(Kind);
        Close();
        ButterflyMapNewController.EnterMap();
    }
}

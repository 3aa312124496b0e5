namespace Quillet.Game;

/// <summary>Informs the player that another computer was signed out, because the maximum is five computers.</summary>
public sealed class SyncFbFullTipDialog : OkDialog
{
    protected override Node CreateView() => new Card("Six computers!", Theme.Blue)
    {
        Children = [
            new Panel { Picture = "ui/icon-television", Size = (120, 120) },
            new Paragraph("You can use up to five at a time. This one takes the place of the one that has waited longest for you. "
                + "To use that one again, enter your five words there."),
            new Button(Theme.Green, "OK") { Click = OnOkClick },
        ],
    };
}

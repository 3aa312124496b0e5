namespace Quillet.Game;

/// <summary>Signing in didn't work.</summary>
public sealed class FBLoginFailDialog : OkDialog
{
    protected override Node CreateView() => new Card("No answer", Theme.Blue)
    {
        Children = [
            new Panel { Picture = "ui/icon-cloud", Size = (120, 120) },
            new Paragraph("The service doesn't answer. Nothing has changed; please try again later."),
            new Button(Theme.Green, "OK") { Click = OnOkClick },
        ],
    };
}

namespace Quillet.Game;

/// <summary>There were five computers already when this one came.</summary>
public sealed class SyncFbFullTipDialog : OkDialog
{
    protected override Node View() => new Card("Six computers!", Theme.Blue)
    {
        Children = [
            new Panel { Picture = "ui/icon-television", Size = (120, 120) },
            new Paragraph("Five can be yours at a time. This one is welcome; the one that was away longest has to give your five words again."),
            new Button(Theme.Green, "OK") { Click = OnOkClick },
        ],
    };
}

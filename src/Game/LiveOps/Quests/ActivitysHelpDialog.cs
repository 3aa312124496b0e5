namespace Quillet.Game;

/// <summary>The rules of an activity.</summary>
public sealed class ActivitysHelpDialog : Dialog
{
    private readonly Card card = new(" ", Theme.Blue);
    private readonly Paragraph des = new("");

    protected override Node View()
    {
        card.Close = ClickClose;
        foreach (var part in (Node[])[des, new Button(Theme.Green, "Got it") { Click = ClickClose }]) card.Add(part);
        return card;
    }

    public override void RefreshData() => (card.Title, des.Text) = (dialogData.Activitytittle ?? "", dialogData.Activitydes ?? "");
}

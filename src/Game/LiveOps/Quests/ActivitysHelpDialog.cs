namespace Quillet.Game;

/// <summary>The rules of an activity.</summary>
public sealed class ActivitysHelpDialog : Dialog
{
    private readonly Card card = new(" ", Theme.Blue);
    private readonly Paragraph des = new("");

    public static void Open(string title, string rules) =>
        DialogController.instance?.ShowDialog(DialogType.ActivityHelpDialog, DialogShow.STACK, new DialogData(title, rules));

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        foreach (var part in (Node[])[des, new Button(Theme.Green, "Got it") { Click = ClickClose }]) card.Add(part);
        return card;
    }

    public override void RefreshData() => (card.Title, des.Text) = (dialogData.Activitytittle ?? "", dialogData.Activitydes ?? "");
}

/*
 * Open packs the title and rules into a DialogData for the dialog controller, and RefreshData
 * copies them from dialogData into the card.
 */
namespace Quillet.Game;

/// <summary>Explains the rules of an activity.</summary>
public sealed class ActivitysHelpDialog : Dialog
{
    /// <summary>
    /// Created with the dialog, so RefreshData doesn't depend on CreateView having run.
    /// </summary>
    private readonly Card card = new("", Theme.Blue);
    private readonly Paragraph rulesText = new("");

    /// <summary>
    /// Without a DialogController instance, the call does nothing.
    /// </summary>
    public static void Open(string title, string rules) =>
        DialogController.Instance?.ShowDialog(DialogType.ActivityHelpDialog, DialogShow.STACK,
            new DialogData { Activitytittle = title, Activitydes = rules });

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        card.Add(rulesText);
        card.Add(new Button(Theme.Green, "Got it") { Click = ClickClose });
        return card;
    }

    public override void RefreshData()
    {
        card.Title = dialogData.Activitytittle ?? "";
        rulesText.Text = dialogData.Activitydes ?? "";
    }
}

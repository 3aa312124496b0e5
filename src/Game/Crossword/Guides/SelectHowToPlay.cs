/*
 * Lists the help topics as buttons, each of which asks the dialog controller to show that topic's
 * own dialog.
 */
namespace Quillet.Game;

/// <summary>The dialog with the list of help topics.</summary>
public sealed class SelectHowToPlay : Dialog
{
    protected override Node CreateView() => new Card("How to play", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            CreateTopicButton(Theme.Green, "The game", DialogType.HowtoPlay),
            CreateTopicButton(Theme.Gold, "Special levels", DialogType.SpecialLevelDialog),
            CreateTopicButton(Theme.Coral, "Bonus words", DialogType.BonusWordDialog),
        ],
    };

    /// <summary>
    /// The click handler only requests the new dialog and doesn't close this one. Without a dialog
    /// controller, the click does nothing.
    /// </summary>
    private static Button CreateTopicButton(Tone tone, string text, DialogType dialog) => new(tone, text, Theme.Heading)
    {
        Size = (Card.InnerWidth, 114), Click = () => DialogController.Instance?.ShowDialog(dialog),
    };
}

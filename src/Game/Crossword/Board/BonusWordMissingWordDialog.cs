/*
 * Keeps the button disabled until the trimmed input has at least three characters, then reports
 * the word and replaces this dialog with the thank-you dialog.
 */
namespace Quillet.Game;

/// <summary>Lets the player suggest a word that the dictionary lacks.</summary>
public sealed class BonusWordMissingWordDialog : Dialog
{
    private const int MinWordLength = 3;

    private readonly TextField wordField = new() { Width = Card.InnerWidth, Placeholder = "Your word", MaxLength = 30 };
    private readonly Button submitButton = new(Theme.Green, "Done") { Interactable = false };

    private string Word => wordField.Text.Trim();

    protected override Node CreateView()
    {
        wordField.Changed = _ => submitButton.Interactable = Word.Length >= MinWordLength;
        submitButton.Click = Once(Submit);
        wordField.Submitted = _ =>
        {
            // Submitting from the field presses the button, so the length rule and the Once
            // wrapper apply here too.
            if (submitButton.Interactable) submitButton.Press();
        };
        return new Card("Missing a word?", Theme.Blue)
        {
            Close = ClickClose,
            Children = [new Paragraph("Which word should count too?"), wordField, submitButton],
        };
    }

    private void Submit()
    {
        // Inner spaces become commas, so " ice cream " is trimmed by Word and sent as "ice,cream".
        BQAnalyReport.InsertBonusWord(Word.Replace(' ', ','));
        DialogController.Instance?.ShowDialog(DialogType.BonusWordMissingResultDialog, DialogShow.REPLACE_CURRENT);
    }
}

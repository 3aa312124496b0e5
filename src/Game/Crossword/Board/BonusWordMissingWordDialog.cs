namespace Quillet.Game;

/// <summary>Lets the player suggest a word that the dictionary lacks.</summary>
public sealed class BonusWordMissingWordDialog : Dialog
{
    private const int ShortestWord = 3;

    private readonly TextField m_inputText = new() { Width = Card.InnerWidth, Placeholder = "Your word", MaxLength = 30 };
    private readonly Button m_submitBtn = new(Theme.Green, "Done") { Interactable = false };

    private string Word => m_inputText.Text.Trim();

    protected override Node CreateView()
    {
        m_inputText.Changed = _ => m_submitBtn.Interactable = Word.Length >= ShortestWord;
        m_submitBtn.Click = Once(Submit);
        m_inputText.Submitted = _ =>
        {
            if (m_submitBtn.Interactable) m_submitBtn.Press();
        };
        return new Card("Missing a word?", Theme.Blue)
        {
            Close = ClickClose,
            Children = [new Paragraph("Which word should count too?"), m_inputText, m_submitBtn],
        };
    }

    private void Submit()
    {
        BQAnalyReport.InsertBonusWord(Word.Replace(' ', ','));
        DialogController.Instance?.ShowDialog(DialogType.BonusWordMissingResultDialog, DialogShow.REPLACE_CURRENT);
    }
}

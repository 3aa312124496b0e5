/*
 * Shows the level's bonus words as a scrolling list, read from the board's ExtraWordComponent each
 * time and not copied. CreateView tells the list how to make and fill a row, while RefreshData
 * sets the texts, the list's height and its row count from the current words. Rows fetch their
 * word by index, so the row count must match ExtraWords.
 */
namespace Quillet.Game;

/// <summary>Lists the bonus words found in this level. Clicking a word looks it up in the dictionary.</summary>
public sealed class ExtraWordDialog : Dialog
{
    /// <summary>The key of a dialog parameter: words with this many letters or fewer are too short to count.</summary>
    public const string TooShortLengthKey = "extraword";

    /// <summary>The number of rows that are visible without scrolling.</summary>
    private const float MaxVisibleRows = 4.5f;

    private readonly Paragraph tooShortText = new("") { TextSize = 28, Color = Theme.SoftInk };
    private readonly Paragraph explanation = new("");
    private readonly CardList list = new(0);

    /// <summary>
    /// The dialog can only be filled while a level with a bonus word component exists.
    /// </summary>
    private static ExtraWordComponent Words => LevelMaster.Instance.gamePtr.Parts.BonusWords!;

    public override void RefreshData()
    {
        var tooShortLength = dialogParams?.getExtraInt(TooShortLengthKey, 0) ?? 0;
        explanation.Text = "Words that are not on the board count too." + (Words.IsLastLevel ? " Each brings a coin when you win." : "");
        // ExtraWordComponent passes the length only if it is above 2. Otherwise it is 0 here and
        // the text stays hidden, as it does for 5 or more.
        tooShortText.Active = tooShortLength is 3 or 4;
        tooShortText.Text = $"{tooShortLength}-letter words are too short for this level.";
        list.Active = Words.ExtraWords.Count > 0;
        const float margin = 30;
        // Two words give two rows plus the margin; ten give 4.5 rows, which cuts the fifth in half
        // and leaves the rest to scrolling.
        list.Height = Math.Min(Words.ExtraWords.Count, MaxVisibleRows) * (list.List.ItemLength + list.List.Spacing) + margin;
        list.List.Count = Words.ExtraWords.Count;
    }

    protected override Node CreateView()
    {
        list.List.CreateItem = static () => new WordRow();
        list.List.Bind = static (index, row) => ((WordRow)row).Show(Words.ExtraWords[index], Words.IsLastLevel);
        return new Card("Bonus words")
        {
            Close = ClickClose,
            Children = [
                explanation,
                list,
                tooShortText,
                new Button(Theme.Blue, "Missing a word?", Theme.Body)
                {
                    Picture = Theme.Blue.Small, Size = (330, 76), Click = SuggestWord,
                },
            ],
        };
    }

    private static void SuggestWord() =>
        DialogController.Instance?.ShowDialog(DialogType.BonusWordMissingDialog, DialogShow.REPLACE_CURRENT);

    private sealed class WordRow : Button
    {
        private readonly Label text = new() { TextSize = Theme.Body, Color = Theme.Ink, LetterSpacing = 4 };
        private readonly Panel coin = new() { Picture = "ui/icon-coin", Size = (48, 48), Anchor = Anchor.Right, X = -44 };

        public WordRow()
        {
            Picture = "ui/panel-cream";
            Add(text);
            Add(coin);
        }

        public void Show(string word, bool bringsCoin)
        {
            text.Text = word;
            coin.Active = bringsCoin;
            // This replaces the previous handler, so a row that is filled again opens only its new
            // word.
            Click = () => DictionaryDialog.Open(DialogType.DictionaryDialog, [word]);
        }
    }
}

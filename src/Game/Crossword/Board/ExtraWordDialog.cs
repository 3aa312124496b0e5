namespace Quillet.Game;

/// <summary>Lists the bonus words of the level in play. A word can be looked up.</summary>
public sealed class ExtraWordDialog : Dialog
{
    /// <summary>Under this name the caller says up to which length words are too short.</summary>
    public const string TooShortLengthKey = "extraword";

    private readonly Paragraph forbid = new("") { TextSize = 28, Color = Theme.SoftInk };
    private readonly Paragraph text = new("");
    private readonly CardList list = new(0);

    private static ExtraWordComponent Words => LevelMaster.instance.gamePtr.ExtraWordController!;

    public override void RefreshData()
    {
        var number = dialogParams?.getExtraInt(TooShortLengthKey, 0) ?? 0;
        text.Text = "Words that are not on the board count too." + (Words.IsLastLevel ? " Each brings a coin when you win." : "");
        forbid.Active = number is 3 or 4;
        forbid.Text = $"{number}-letter words are too short for this level.";
        list.Active = Words.ExtraWords.Count > 0;
        list.Height = RowsSeen(Words.ExtraWords.Count) * (list.List.RowSize + list.List.Spacing) + 30;
        list.List.Count = Words.ExtraWords.Count;
    }

    protected override Node CreateView()
    {
        list.List.CreateRow = static () => new WordRow();
        list.List.Bind = static (index, row) => ((WordRow)row).Show(Words.ExtraWords[index], Words.IsLastLevel);
        return new Card("Bonus words")
        {
            Close = ClickClose,
            Children = [
                text,
                list,
                forbid,
                new Button(Theme.Blue, "Missing a word?", Theme.Body) { Picture = Theme.Blue.Small, Size = (330, 76), Click = Miss },
            ],
        };
    }

    private static float RowsSeen(int rows) => Math.Min(rows, 4.5f);

    private static void Miss() => DialogController.instance?.ShowDialog(DialogType.BonusWordMissingDialog, DialogShow.REPLACE_CURRENT);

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
            (text.Text, coin.Active) = (word, bringsCoin);
            Click = () => DictionaryDialog.Open(DialogType.DictionaryDialog, [word]);
        }
    }
}

namespace Quillet.Game;

/// <summary>The button that opens the dictionary with the words found in this level.</summary>
public sealed class DictionaryButtonScript : Component
{
    private static readonly PerStage<List<string>> WordsPerStage = new(static () => []);

    /// <summary>The words that the player can look up, in the order in which they were found.</summary>
    public static List<string> m_curDicWords => WordsPerStage.Value;

    private static BaseGame Game => LevelMaster.Instance.gamePtr;
    private static bool ShouldListBonusWords => PlayMode.Current.ListsBonusWords;

    public static Button Create()
    {
        var script = new DictionaryButtonScript();
        return new()
        {
            Name = "DictionaryButton", Picture = Theme.Purple.Square, Size = (92, 92), Click = script.Click,
            // The button shows letters, because the picture of a book already stands for the bonus words.
            Children = [new Label { Text = "Aa", TextSize = 46, Color = Color.White, Y = 2 }],
            Components = [script],
        };
    }

    /// <summary>Fills the list with the words that are already found when a level begins.</summary>
    public static void InitDictionaryDilog()
    {
        m_curDicWords.Clear();
        m_curDicWords.AddRange(Game.wordList.Where(static word => word.hasFind).Select(static word => word.Answer));
        if (ShouldListBonusWords && Game.Parts.BonusWords is { } bonus) m_curDicWords.AddRange(bonus.ExtraWords);
    }

    /// <summary>Whether any word was found that the player can look up.</summary>
    public static bool DictionaryBtnNeedShow() => Game.wordList.Exists(static word => word.hasFind)
        || (ShouldListBonusWords && Game.Parts.BonusWords is { Inited: true, ExtraWords.Count: > 0 });

    private void Click()
    {
        ReportDataManager.ReportDicBtnClick();
        if (m_curDicWords.Count > 0)
            DictionaryDialog.Open(m_curDicWords.Count > 1 ? DialogType.DictionaryListDialog : DialogType.DictionaryDialog, m_curDicWords);
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
    }
}

namespace Quillet.Game;

/// <summary>
/// Keeps the bonus words of a level: words of the dictionary that aren't on the board. On the player's newest level they are saved until the
/// win, which pays a coin for each. A word counts at once; the animation follows.
/// </summary>
public sealed partial class ExtraWordComponent : Component
{
    // Results of CheckIfWordHasFind.
    public const int AlreadyFound = 1, TooShort = 2, New = 3;

    private const int InvalidateInt = -1;

    private static readonly PerStage<string?> m_Preferkey = new();

    private List<string> m_extraWords = [];
    private int m_DisableWord = InvalidateInt;

    /// <summary>The bonus words found in this level, shorter ones first.</summary>
    public IReadOnlyList<string> ExtraWords => m_extraWords;

    public bool Inited { get; private set; }

    /// <summary>Whether this was the newest level of its mode when it began. A win doesn't change it.</summary>
    public bool IsLastLevel { get; private set; }

    public bool ShouldSaveWords => PlayMode.Current.KeepsBonusWords;

    public int BonusWordCount => m_extraWords.Count + (PlayMode.Current.HasClassicLevels ? Data.PlayerData.ExtraProgress : 0);

    /// <summary>The number of coins that the words bring when the level is won.</summary>
    public int BonusRewardCount => Inited && IsLastLevel ? BonusWordCount : 0;

    /// <summary>Words up to this length don't count as bonus words, because they are shorter than the shortest answer.</summary>
    public int DisableWord
    {
        get
        {
            if (m_DisableWord == InvalidateInt) m_DisableWord = LevelMaster.instance.gamePtr.wordList.Min(static word => word.answer.Length) - 1;
            return m_DisableWord;
        }
    }

    /// <summary>Whether a lesson must explain that short words don't count. Nobody expects words of two letters to count.</summary>
    public bool ShowDisableWordGuide => DisableWord > 2;

    /// <summary>The key under which the bonus words of the present mode are stored.</summary>
    public static string StorageKey => m_Preferkey.Value ??= PrefKeys.Extra_prefix + PlayMode.Current.PrefKeySuffix;

    /// <summary>Called at the start of each level. Loads the saved words of the newest level.</summary>
    public void Init()
    {
        ResetStatus();
        IsLastLevel = PlayMode.Current.IsNewestLevel;
        m_extraWords = IsLastLevel && ShouldSaveWords && Data.PlayerData.GetExtraWords(StorageKey) is { } savedWords ? savedWords : [];
        Inited = true;
        ResetCounter();
    }

    public void ResetStatus()
    {
        m_Preferkey.Value = null;
        Inited = false;
        m_DisableWord = InvalidateInt;
    }

    /// <summary>Adds a word of the dictionary to the bonus words, or shows the player why it doesn't count.</summary>
    /// <returns><see cref="New"/>, <see cref="AlreadyFound"/> or <see cref="TooShort"/>.</returns>
    public int CheckIfWordHasFind(string word)
    {
        if (m_extraWords.Contains(word))
        {
            BonusToast.ToastAni("", BonusToast.Kind.RepeatWord, 0);
            return AlreadyFound;
        }
        if (DisableWord >= word.Length)
        {
            BonusToast.ToastAni(TooShortText, BonusToast.Kind.LengThProhidden, DisableWord);
            return TooShort;
        }
        AddNewExtraWord(word);
        Unlock();
        FlyToCounter();
        return New;
    }

    /// <summary>Deletes the saved words after the win. <see cref="ExtraWords"/> still has them, so that the player can look them up.</summary>
    public void ClearExtraWords()
    {
        if (!IsLastLevel) return;
        Data.PlayerData.SetExtraWords(StorageKey, null);
        if (PlayMode.Current.HasClassicLevels && Data.PlayerData.ExtraProgress > 0) Data.PlayerData.ExtraProgress = 0;
    }

    public void ShowExtrawordDialog() => DialogController.instance?.ShowDialog(DialogType.ExtraWord,
        ShowDisableWordGuide ? new DialogParams().putExtraInt(ExtraWordDialog.TooShortLengthKey, DisableWord) : null);

    private string TooShortText => DisableWord switch
    {
        5 => LanguageManager.Get("Prohibit_Five_Des"),
        4 => LanguageManager.Get("Prohibit_Four_Des"),
        3 => LanguageManager.Get("Prohibit_Three_Des"),
        _ => "",
    };

    private void AddNewExtraWord(string word)
    {
        var firstLonger = m_extraWords.FindIndex(other => other.Length > word.Length);
        m_extraWords.Insert(firstLonger < 0 ? m_extraWords.Count : firstLonger, word);
        if (IsLastLevel && ShouldSaveWords)
        {
            Data.PlayerData.SetExtraWords(StorageKey, m_extraWords);
            Data.ScoreData.ExtraWord(word);
            LevelMaster.instance?.gamePtr.scoreComp?.OnPlayerScoreChanged();
        }
        if (LevelMaster.instance is { } master) master.gamePtr.bonusWordCount++;
    }

    /// <summary>
    /// Shows the counter from the player's first bonus word on. Once the word has flown there, a lesson explains the counter. If the level ends before
    /// that, the lesson follows with the next bonus word.
    /// </summary>
    private void Unlock()
    {
        if (Data.PlayerData.Unlocked_ExtraWord || !PlayMode.Current.PaysBonusWords) return;
        ShowExtraWord(true);
        if (LevelMaster.instance is { userGuide: { } guide } master)
            master.gamePtr._pan.RunWhenIdle(FlightDuration + 0.4f, () =>
            {
                if (Data.PlayerData.Unlocked_ExtraWord) return;
                Data.PlayerData.Unlocked_ExtraWord = true;
                guide.InitUserGuide(UserGuid.GuideType.Bonus);
            });
    }
}

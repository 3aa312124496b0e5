namespace Quillet.Game;

/// <summary>
/// The words of a level that are none of its answers but count too. On the player's newest level they are kept until it is won,
/// and then bring a coin each. A word counts at once; its letters fly to the counter afterwards.
/// </summary>
public sealed partial class ExtraWordComponent : Component
{
    public const int AlreadyFound = 1, TooShort = 2, New = 3;

    private const int InvalidateInt = -1;

    private static readonly PerStage<string?> m_Preferkey = new();

    private List<string> m_extraWords = [];
    private int m_DisableWord = InvalidateInt;

    /// <summary>Of the level in play, the shorter ones first.</summary>
    public IReadOnlyList<string> ExtraWords => m_extraWords;
    public bool Inited { get; private set; }

    /// <summary>Whether this is the newest level of its mode. It stays so when the player moves on at its win.</summary>
    public bool IsLastLevel { get; private set; }
    public bool IsNeedPersistence => PlayMode.Current.KeepsBonusWords;

    public int BonusWordCount => m_extraWords.Count + (PlayMode.Current.HasClassicLevels ? Data.PlayerData.ExtraProgress : 0);
    /// <summary>The coins that they bring.</summary>
    public int BonusRewardCount => Inited && IsLastLevel ? BonusWordCount : 0;

    /// <summary>Words up to this length are too short, since no answer is.</summary>
    public int DisableWord => m_DisableWord != InvalidateInt ? m_DisableWord
        : m_DisableWord = LevelMaster.instance.gamePtr.wordList.Min(static word => word.answer.Length) - 1;
    /// <summary>Whether that has to be said: nobody expects words of two letters to count.</summary>
    public bool ShowDisableWordGuide => DisableWord > 2;

    /// <summary>Where the words of the mode in play are kept.</summary>
    public static string Preferkey => m_Preferkey.Value ??= PrefKeys.Extra_prefix + PlayMode.Current.PrefKeySuffix;

    /// <summary>At the start of each level.</summary>
    public void Init()
    {
        ResetStatus();
        IsLastLevel = PlayMode.Current.IsNewestLevel;
        m_extraWords = IsLastLevel && IsNeedPersistence && Data.PlayerData.GetExtraWords(Preferkey) is { } kept ? kept : [];
        Inited = true;
        ShowCounter();
    }

    public void ResetStatus()
    {
        m_Preferkey.Value = null;
        Inited = false;
        m_DisableWord = InvalidateInt;
    }

    /// <summary>Takes a word of the dictionary.</summary>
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
        Fly();
        return New;
    }

    /// <summary>The level was won, so its words won't be kept any longer. They can still be seen.</summary>
    public void ClearExtraWords()
    {
        if (!IsLastLevel) return;
        Data.PlayerData.SetExtraWords(Preferkey, null);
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
        var longer = m_extraWords.FindIndex(other => other.Length > word.Length);
        m_extraWords.Insert(longer < 0 ? m_extraWords.Count : longer, word);
        if (IsLastLevel && IsNeedPersistence)
        {
            Data.PlayerData.SetExtraWords(Preferkey, m_extraWords);
            Data.ScoreData.ExtraWord(word);
            LevelMaster.instance?.gamePtr.scoreComp?.OnPlayerScoreChanged();
        }
        if (LevelMaster.instance is { } master) master.gamePtr.bonusWordCount++;
    }

    /// <summary>
    /// The first one that pays brings the counter.
    /// What it is for is told when the word has flown there, or with another word if the level ends before.
    /// </summary>
    private void Unlock()
    {
        if (Data.PlayerData.Unlocked_ExtraWord || !PlayMode.Current.PaysBonusWords) return;
        ShowExtraWord(true);
        if (LevelMaster.instance is { userGuide: { } guide } master)
            master.gamePtr._pan.RunWhenIdle(FlightTime + 0.4f, () =>
            {
                if (Data.PlayerData.Unlocked_ExtraWord) return;
                Data.PlayerData.Unlocked_ExtraWord = true;
                guide.InitUserGuide(UserGuid.GuideType.Bonus);
            });
    }
}

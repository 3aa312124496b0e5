namespace Quillet.Game;

/// <summary>
/// Keeps the bonus words of a level: words of the dictionary that aren't on the board. On the player's newest level they are saved until the
/// win, which pays a coin for each. A word counts at once; the animation follows.
/// </summary>
public sealed partial class ExtraWordComponent : Component
{
    private static readonly PerStage<string?> StorageKeyPerStage = new();

    private List<string> foundWords = [];

    /// <summary>Calculated when it is first needed in a level; null before that.</summary>
    private int? maxTooShortLength;

    /// <summary>The bonus words found in this level, shorter ones first.</summary>
    public IReadOnlyList<string> ExtraWords => foundWords;

    /// <summary>Whether a level has begun since the scene was opened.</summary>
    public bool Inited { get; private set; }

    /// <summary>Whether this was the newest level of its mode when it began. A win doesn't change it.</summary>
    public bool IsLastLevel { get; private set; }

    private bool ShouldSaveWords => IsLastLevel && PlayMode.Current.KeepsBonusWords;

    /// <summary>The words of this level, with those from an older version of its board.</summary>
    public int BonusWordCount => foundWords.Count + (PlayMode.Current.HasClassicLevels ? Data.PlayerData.ExtraProgress : 0);

    /// <summary>The number of coins that the words bring when the level is won.</summary>
    public int BonusRewardCount => Inited && IsLastLevel ? BonusWordCount : 0;

    /// <summary>Words up to this length don't count as bonus words, because they are shorter than the shortest answer.</summary>
    public int DisableWord => MaxTooShortLength;

    /// <summary>Whether the player must be told that short words don't count. Nobody expects words of two letters to count.</summary>
    public bool ShowDisableWordGuide => MaxTooShortLength > 2;

    private int MaxTooShortLength => maxTooShortLength ??= LevelMaster.Instance.gamePtr.wordList.Min(static word => word.Answer.Length) - 1;

    /// <summary>The key under which the bonus words of the present mode are stored.</summary>
    public static string StorageKey => StorageKeyPerStage.Value ??= PrefKeys.Extra_prefix + PlayMode.Current.PrefKeySuffix;

    /// <summary>Called at the start of each level. Loads the saved words of the newest level.</summary>
    public void Init()
    {
        StorageKeyPerStage.Value = null;
        maxTooShortLength = null;
        IsLastLevel = PlayMode.Current.IsNewestLevel;
        foundWords = LoadSavedWords();
        Inited = true;
        ResetCounter();
    }

    /// <summary>Adds a word of the dictionary to the bonus words, or shows the player why it doesn't count.</summary>
    public BonusWordResult CheckIfWordHasFind(string word)
    {
        if (foundWords.Contains(word))
        {
            BonusToast.ToastAni("", BonusToast.Kind.RepeatWord, 0);
            return BonusWordResult.AlreadyFound;
        }
        if (word.Length <= MaxTooShortLength)
        {
            BonusToast.ToastAni(TooShortText, BonusToast.Kind.LengThProhidden, MaxTooShortLength);
            return BonusWordResult.TooShort;
        }
        AddWord(word);
        IntroduceCounter();
        FlyToCounter();
        return BonusWordResult.New;
    }

    /// <summary>Deletes the saved words after the win. <see cref="ExtraWords"/> still has them, so that the player can look them up.</summary>
    public void ClearExtraWords()
    {
        if (!IsLastLevel) return;
        Data.PlayerData.SetExtraWords(StorageKey, null);
        if (PlayMode.Current.HasClassicLevels && Data.PlayerData.ExtraProgress > 0) Data.PlayerData.ExtraProgress = 0;
    }

    /// <summary>Opens the list of bonus words.</summary>
    public void ShowExtrawordDialog()
    {
        var parameters = ShowDisableWordGuide ? new DialogParams().putExtraInt(ExtraWordDialog.TooShortLengthKey, MaxTooShortLength) : null;
        DialogController.Instance?.ShowDialog(DialogType.ExtraWord, parameters);
    }

    private List<string> LoadSavedWords()
    {
        var savedWords = ShouldSaveWords ? Data.PlayerData.GetExtraWords(StorageKey) : null;
        return savedWords ?? [];
    }

    private string TooShortText => MaxTooShortLength switch
    {
        5 => LanguageManager.Get("Prohibit_Five_Des"),
        4 => LanguageManager.Get("Prohibit_Four_Des"),
        3 => LanguageManager.Get("Prohibit_Three_Des"),
        _ => "",
    };

    private void AddWord(string word)
    {
        var firstLonger = foundWords.FindIndex(other => other.Length > word.Length);
        foundWords.Insert(firstLonger < 0 ? foundWords.Count : firstLonger, word);
        if (ShouldSaveWords)
        {
            Data.PlayerData.SetExtraWords(StorageKey, foundWords);
            Data.ScoreData.ExtraWord(word);
            LevelMaster.Instance?.gamePtr.Parts.ScorePanel?.OnPlayerScoreChanged();
        }
        if (LevelMaster.Instance is { } master) master.gamePtr.bonusWordCount++;
    }

    /// <summary>
    /// Shows the counter when the player finds their first bonus word. Once the word has flown there, a lesson explains the counter. If the level ends
    /// before that, the lesson follows with the next bonus word.
    /// </summary>
    private void IntroduceCounter()
    {
        if (Data.PlayerData.Unlocked_ExtraWord || !PlayMode.Current.PaysBonusWords) return;
        ShowExtraWord(true);
        if (LevelMaster.Instance is not { userGuide: { } lessons } master) return;
        master.gamePtr.Parts.Wheel.RunWhenIdle(FlightDuration + 0.4f, () =>
        {
            if (Data.PlayerData.Unlocked_ExtraWord) return;
            Data.PlayerData.Unlocked_ExtraWord = true;
            lessons.InitUserGuide(UserGuid.GuideType.Bonus);
        });
    }
}

/// <summary>What became of a word of the dictionary that the player has swiped.</summary>
public enum BonusWordResult { New, AlreadyFound, TooShort }

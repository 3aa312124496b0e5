namespace Quillet.Game.Postcards;

/// <summary>
/// The board of a level in the postcard event. Some letters have pigs, which the player catches by finding words. A progress bar full of pigs brings a
/// reward. The rules are in <see cref="GoldPigRules"/>.
/// </summary>
public sealed partial class GoldPigGame : ClassicGame
{
    /// <summary>The tip that explains the button for videos can appear from this level on.</summary>
    private const int VideoTipLevel = 3;

    /// <summary>In the stored progress, this character stands for a square with a pig.</summary>
    private const char PigMark = '3';

    private const float SplashDuration = 1.3f;

    /// <summary>The squares of the board, and the objects that stand for them in the <see cref="rules"/>.</summary>
    private readonly Dictionary<Cell, Spot> spots = [];

    private GoldPigRules rules = null!;

    public GoldPigTitleProgress goldPigTitleProgress { get; } = new();

    public GoldPigWinDialog WinDialog { get; set; } = null!;

    public bool IsGoldPigLevel => rules.Level.HasGoldPig;

    protected override bool CanShowVideoTip => PostcardEvent.UnlockedLevel >= VideoTipLevel;
    protected override bool IsWinDelayed => IsCatching;

    protected override string[] SavedProgress { get => Data.LevelData.GoldPigLevelProgress; set => Data.LevelData.GoldPigLevelProgress = value; }
    protected override bool ShouldSaveProgress => true;

    private static GoldPigData PostcardEvent => Data.GoldpigData;

    public override void Restart()
    {
        tutorialQueue.Clear();
        // If a saved game from another computer was loaded, the stored board belongs to another level.
        if (PostcardEvent.LevelNum != PostcardEvent.UnlockedLevel)
        {
            SavedProgress = [];
            Data.ScoreData.ClearScore();
        }
        base.Restart();
        _isLastLevel = true;
        // The map and the dialog after the win show the same level number.
        levelName?.Text = $"{LanguageManager.Get("Common_Text_Level")} {rules.Level.AllLevelIndex + 1}";
        goldPigTitleProgress.UpdateProgress();
    }

    /// <summary>Shows at the start of a level how many pigs the player has to catch. In the first level, a tutorial follows.</summary>
    public override bool TryShowStartPopup()
    {
        ShowMissionSplash();
        After(SplashDuration, ShowFirstTutorial);
        return true;
    }

    /// <summary>Shows how many pigs fill the progress bar, and what the player gets for a full bar.</summary>
    private void ShowMissionSplash()
    {
        Sound.Instance?.Play(Sound.Others.Butterfly_Target_Splash, 1);
        SplashMessage.Show(LevelMaster.Instance.PriorUIGroup, IsGoldPigLevel ? "Golden pigs!" : "Catch the pigs!", SplashDuration,
            [new("ui/icon-pig", $"{PostcardEvent.TargetCount}", Theme.Coral), .. GoldPigGiftDialog.GetRewards(rules.Gift)]);
    }

    // ---- the stored progress ----

    public override void LoadLevelProgress()
    {
        CreateRules();
        base.LoadLevelProgress();
        foreach (var (cell, spot) in spots) spot.IsShown = cell.isShown;
        if (rules.TryStartLevel())
        {
            for (var i = 0; i < rules.Level.Hammer; i++) AddPig(step: 0);
            SaveLevelProgress();
        }
        stepNum = FoundWordsCount();
    }

    protected override char EncodeCell(Cell cell) =>
        !cell.isCoin && cell.hasFlower ? PigMark : base.EncodeCell(cell);

    protected override void RestoreCell(Cell cell, char letter)
    {
        if (letter == PigMark) AddPigTo(cell);
        else base.RestoreCell(cell, letter);
    }

    /// <summary>Creates the <see cref="rules"/> for the squares and words of this level.</summary>
    private void CreateRules()
    {
        spots.Clear();
        foreach (var cell in allCells) spots[cell] = new();
        var level = PostcardEvent.Level!;
        var words = wordList.ConvertAll(word => word.cellList.ConvertAll(cell => spots[cell]));
        rules = new(PostcardEvent, [.. spots.Values], words, static limit => Stage.Random.Between(0, limit))
        {
            Level = level, Gift = PostcardEvent.Gift, PigValue = level.HasGoldPig ? PostcardEvent.Config.GoldPigRate : 1,
        };
    }

    // ---- the win ----

    /// <summary>Called when the last letter is found. Stores the win and its rewards without waiting for the animations.</summary>
    public override void GameComplete()
    {
        if (isLevelFinish) return;
        base.GameComplete();
        // A player who has won a level doesn't need the tutorial for swiping words any more, even if hints have found most of the words.
        PostcardEvent.DidfirstWordGuide.Value = true;
        WinDialog.RecordWin(rules.Level);
    }
}

namespace Quillet.Game.Postcards;

/// <summary>
/// The board of a level in the postcard event. Some letters have pigs, which the player catches by finding words. A progress bar full of pigs brings a
/// reward. The rules are in <see cref="GoldPigRules"/>.
/// </summary>
public sealed partial class GoldPigGame : ClassicGame
{
    /// <summary>The tip that explains the button for videos can appear from this level on.</summary>
    private const int VideoTipLevel = 3;

    private const float SplashDuration = 1.3f;

    public GoldPigTitleProgress goldPigTitleProgress { get; } = new();

    public GoldPigWinDialog WinDialog { get; set; } = null!;

    protected override bool CanShowVideoTip => PostcardEvent.UnlockedLevel >= VideoTipLevel;

    protected override bool ShouldSaveProgress => true;
    protected override string[] SavedProgress
    {
        get => Data.LevelData.GoldPigLevelProgress;
        set => Data.LevelData.GoldPigLevelProgress = value;
    }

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

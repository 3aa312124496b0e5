namespace Quillet.Game.SideGames;

// Stores which tutorials (guides) the player hasn't seen yet. The caller sets the property to false before it shows the tutorial. So a tutorial
// isn't repeated if the player leaves it half-way.
public sealed partial class AdditionalGameManager
{
    private const int GuidedLevelCount = 10;

    /// <summary>The last level in which tutorials for beginners are shown.</summary>
    public int LastGuidedLevel => BeginLevelId + GuidedLevelCount;

    // Tutorials on the maps
    public bool CanGuideClickEntrance { get => IsPending(PrefKeys.TileGameGuideClickEntrance); set => SetPending(PrefKeys.TileGameGuideClickEntrance, value); }
    public bool CanGuideActivityOpen { get => IsPending(PrefKeys.TileGameGuideActivityOpen); set => SetPending(PrefKeys.TileGameGuideActivityOpen, value); }
    public bool CanGuideQuickEnterLevel
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideQuickEnterLevel);
        set => SetPending(PrefKeys.TileGameGuideQuickEnterLevel, value);
    }
    public bool CanGuideCheckPointGift
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideCheckPointGift);
        set => SetPending(PrefKeys.TileGameGuideCheckPointGift, value);
    }
    public bool CanGuideRepeatPlay
    {
        get => PlayMode != PlayModes.Tiles && IsPending(PrefKeys.TileGameGuideRepeatPlay);
        set => SetPending(PrefKeys.TileGameGuideRepeatPlay, value);
    }
    public bool CanGuideLevelPass { get => IsPendingForBeginners(PrefKeys.TileGameGuideLevelPass); set => SetPending(PrefKeys.TileGameGuideLevelPass, value); }

    // Tutorials that explain the rules
    public bool CanGuideRules { get => IsPendingForBeginners(PrefKeys.TileGameGuideRules); set => SetPending(PrefKeys.TileGameGuideRules, value); }
    public bool CanGuideFlipRules { get => IsPendingForBeginners(PrefKeys.TileGameGuideFlipRules); set => SetPending(PrefKeys.TileGameGuideFlipRules, value); }
    public bool CanGuideMajiangRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideMajiangRules);
        set => SetPending(PrefKeys.TileGameGuideMajiangRules, value);
    }
    public bool CanGuideTile3DRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideTile3DRules);
        set => SetPending(PrefKeys.TileGameGuideTile3DRules, value);
    }
    public bool CanGuideBlockRulesAchieveScore
    {
        get => IsPendingForBeginners(PrefKeys.BlockGuideRulesAchieveScore);
        set => SetPending(PrefKeys.BlockGuideRulesAchieveScore, value);
    }
    public bool CanGuideBlockRulesGem { get => IsPendingForBeginners(PrefKeys.BlockGuideRulesGem); set => SetPending(PrefKeys.BlockGuideRulesGem, value); }
    public bool CanGuideJam3DRules { get => IsPendingForBeginners(PrefKeys.Jam3DGuideRules); set => SetPending(PrefKeys.Jam3DGuideRules, value); }

    // Tutorials that explain the helpers (props), such as undo or shuffle
    public bool CanGuideProps { get => IsPendingForBeginners(PrefKeys.TileGameGuideProps); set => SetPending(PrefKeys.TileGameGuideProps, value); }
    public bool CanGuideFlipProps { get => IsPendingForBeginners(PrefKeys.TileGameGuideFlipProps); set => SetPending(PrefKeys.TileGameGuideFlipProps, value); }
    public bool CanGuideMajiangProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideMajiangProps);
        set => SetPending(PrefKeys.TileGameGuideMajiangProps, value);
    }
    public bool CanGuideMajiangFlashlightProp
    {
        get => IsPending(PrefKeys.TileGameGuideMajiangFlashlight);
        set => SetPending(PrefKeys.TileGameGuideMajiangFlashlight, value);
    }
    public bool CanGuideTile3DProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideTile3DProps);
        set => SetPending(PrefKeys.TileGameGuideTile3DProps, value);
    }
    public bool CanGuideBlockProps { get => IsPendingForBeginners(PrefKeys.BlockGuideProps); set => SetPending(PrefKeys.BlockGuideProps, value); }
    public bool CanGuideJam3DProps { get => IsPendingForBeginners(PrefKeys.Jam3DGuideProps); set => SetPending(PrefKeys.Jam3DGuideProps, value); }

    private static bool IsPending(string key) => UPlayerPrefs.GetBool(key, true);
    private bool IsPendingForBeginners(string key) => CurLevel <= LastGuidedLevel && IsPending(key);
    private static void SetPending(string key, bool value) => UPlayerPrefs.SetBool(key, value);
}

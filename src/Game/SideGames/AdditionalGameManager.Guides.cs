namespace Quillet.Game.SideGames;

// Whether each guide may still be shown. The caller sets the property to false before it shows the guide, so that a guide that the player
// left half-way isn't repeated.
public sealed partial class AdditionalGameManager
{
    private const int GuidedLevelCount = 10;

    /// <summary>The last level in which guides for beginners are shown.</summary>
    public int CloseGuideLevel => BeginLevelId + GuidedLevelCount;

    // Guides on the maps
    public bool CanGuideClickEntrance { get => IsPending(PrefKeys.TileGameGuideClickEntrance); set => Set(PrefKeys.TileGameGuideClickEntrance, value); }
    public bool CanGuideActivityOpen { get => IsPending(PrefKeys.TileGameGuideActivityOpen); set => Set(PrefKeys.TileGameGuideActivityOpen, value); }
    public bool CanGuideQuickEnterLevel
    {
        get => IsPendingEarly(PrefKeys.TileGameGuideQuickEnterLevel);
        set => Set(PrefKeys.TileGameGuideQuickEnterLevel, value);
    }
    public bool CanGuideCheckPointGift { get => IsPendingEarly(PrefKeys.TileGameGuideCheckPointGift); set => Set(PrefKeys.TileGameGuideCheckPointGift, value); }
    public bool CanGuideRepeatPlay { get => PlayMode != 0 && IsPending(PrefKeys.TileGameGuideRepeatPlay); set => Set(PrefKeys.TileGameGuideRepeatPlay, value); }
    public bool CanGuideLevelPass { get => IsPendingEarly(PrefKeys.TileGameGuideLevelPass); set => Set(PrefKeys.TileGameGuideLevelPass, value); }

    // Guides to the rules
    public bool CanGuideRules { get => IsPendingEarly(PrefKeys.TileGameGuideRules); set => Set(PrefKeys.TileGameGuideRules, value); }
    public bool CanGuideFlipRules { get => IsPendingEarly(PrefKeys.TileGameGuideFlipRules); set => Set(PrefKeys.TileGameGuideFlipRules, value); }
    public bool CanGuideMajiangRules { get => IsPendingEarly(PrefKeys.TileGameGuideMajiangRules); set => Set(PrefKeys.TileGameGuideMajiangRules, value); }
    public bool CanGuideTile3DRules { get => IsPendingEarly(PrefKeys.TileGameGuideTile3DRules); set => Set(PrefKeys.TileGameGuideTile3DRules, value); }
    public bool CanGuideBlockRulesAchieveScore
    {
        get => IsPendingEarly(PrefKeys.BlockGuideRulesAchieveScore);
        set => Set(PrefKeys.BlockGuideRulesAchieveScore, value);
    }
    public bool CanGuideBlockRulesGem { get => IsPendingEarly(PrefKeys.BlockGuideRulesGem); set => Set(PrefKeys.BlockGuideRulesGem, value); }
    public bool CanGuideJam3DRules { get => IsPendingEarly(PrefKeys.Jam3DGuideRules); set => Set(PrefKeys.Jam3DGuideRules, value); }

    // Guides to the props
    public bool CanGuideProps { get => IsPendingEarly(PrefKeys.TileGameGuideProps); set => Set(PrefKeys.TileGameGuideProps, value); }
    public bool CanGuideFlipProps { get => IsPendingEarly(PrefKeys.TileGameGuideFlipProps); set => Set(PrefKeys.TileGameGuideFlipProps, value); }
    public bool CanGuideMajiangProps { get => IsPendingEarly(PrefKeys.TileGameGuideMajiangProps); set => Set(PrefKeys.TileGameGuideMajiangProps, value); }
    public bool CanGuideMajiangFlashlightProp
    {
        get => IsPending(PrefKeys.TileGameGuideMajiangFlashlight);
        set => Set(PrefKeys.TileGameGuideMajiangFlashlight, value);
    }
    public bool CanGuideTile3DProps { get => IsPendingEarly(PrefKeys.TileGameGuideTile3DProps); set => Set(PrefKeys.TileGameGuideTile3DProps, value); }
    public bool CanGuideBlockProps { get => IsPendingEarly(PrefKeys.BlockGuideProps); set => Set(PrefKeys.BlockGuideProps, value); }
    public bool CanGuideJam3DProps { get => IsPendingEarly(PrefKeys.Jam3DGuideProps); set => Set(PrefKeys.Jam3DGuideProps, value); }

    private static bool IsPending(string key) => UPlayerPrefs.GetBool(key, true);
    private bool IsPendingEarly(string key) => CurLevel <= CloseGuideLevel && IsPending(key);
    private static void Set(string key, bool value) => UPlayerPrefs.SetBool(key, value);
}

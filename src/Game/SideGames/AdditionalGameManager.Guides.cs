namespace Quillet.Game.SideGames;

// Which guides may still be shown. Whoever shows one sets it to false first, so that one that was left half-way doesn't come again.
public sealed partial class AdditionalGameManager
{
    private const int GuidedLevels = 10;

    public int CloseGuideLevel => BeginLevelId + GuidedLevels;

    // On the way in
    public bool CanGuideClickEntrance { get => May(PrefKeys.TileGameGuideClickEntrance); set => Set(PrefKeys.TileGameGuideClickEntrance, value); }
    public bool CanGuideActivityOpen { get => May(PrefKeys.TileGameGuideActivityOpen); set => Set(PrefKeys.TileGameGuideActivityOpen, value); }
    public bool CanGuideQuickEnterLevel { get => MayEarly(PrefKeys.TileGameGuideQuickEnterLevel); set => Set(PrefKeys.TileGameGuideQuickEnterLevel, value); }
    public bool CanGuideCheckPointGift { get => MayEarly(PrefKeys.TileGameGuideCheckPointGift); set => Set(PrefKeys.TileGameGuideCheckPointGift, value); }
    public bool CanGuideRepeatPlay { get => PlayMode != 0 && May(PrefKeys.TileGameGuideRepeatPlay); set => Set(PrefKeys.TileGameGuideRepeatPlay, value); }
    public bool CanGuideLevelPass { get => MayEarly(PrefKeys.TileGameGuideLevelPass); set => Set(PrefKeys.TileGameGuideLevelPass, value); }

    // The rules
    public bool CanGuideRules { get => MayEarly(PrefKeys.TileGameGuideRules); set => Set(PrefKeys.TileGameGuideRules, value); }
    public bool CanGuideFlipRules { get => MayEarly(PrefKeys.TileGameGuideFlipRules); set => Set(PrefKeys.TileGameGuideFlipRules, value); }
    public bool CanGuideMajiangRules { get => MayEarly(PrefKeys.TileGameGuideMajiangRules); set => Set(PrefKeys.TileGameGuideMajiangRules, value); }
    public bool CanGuideTile3DRules { get => MayEarly(PrefKeys.TileGameGuideTile3DRules); set => Set(PrefKeys.TileGameGuideTile3DRules, value); }
    public bool CanGuideBlockRulesAchieveScore
    {
        get => MayEarly(PrefKeys.BlockGuideRulesAchieveScore);
        set => Set(PrefKeys.BlockGuideRulesAchieveScore, value);
    }
    public bool CanGuideBlockRulesGem { get => MayEarly(PrefKeys.BlockGuideRulesGem); set => Set(PrefKeys.BlockGuideRulesGem, value); }
    public bool CanGuideJam3DRules { get => MayEarly(PrefKeys.Jam3DGuideRules); set => Set(PrefKeys.Jam3DGuideRules, value); }

    // The props
    public bool CanGuideProps { get => MayEarly(PrefKeys.TileGameGuideProps); set => Set(PrefKeys.TileGameGuideProps, value); }
    public bool CanGuideFlipProps { get => MayEarly(PrefKeys.TileGameGuideFlipProps); set => Set(PrefKeys.TileGameGuideFlipProps, value); }
    public bool CanGuideMajiangProps { get => MayEarly(PrefKeys.TileGameGuideMajiangProps); set => Set(PrefKeys.TileGameGuideMajiangProps, value); }
    public bool CanGuideMajiangFlashlightProp
    {
        get => May(PrefKeys.TileGameGuideMajiangFlashlight);
        set => Set(PrefKeys.TileGameGuideMajiangFlashlight, value);
    }
    public bool CanGuideTile3DProps { get => MayEarly(PrefKeys.TileGameGuideTile3DProps); set => Set(PrefKeys.TileGameGuideTile3DProps, value); }
    public bool CanGuideBlockProps { get => MayEarly(PrefKeys.BlockGuideProps); set => Set(PrefKeys.BlockGuideProps, value); }
    public bool CanGuideJam3DProps { get => MayEarly(PrefKeys.Jam3DGuideProps); set => Set(PrefKeys.Jam3DGuideProps, value); }

    private static bool May(string key) => UPlayerPrefs.GetBool(key, true);
    private bool MayEarly(string key) => CurLevel <= CloseGuideLevel && May(key);
    private static void Set(string key, bool value) => UPlayerPrefs.SetBool(key, value);
}

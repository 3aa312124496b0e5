namespace Quillet.Game.SideGames;

// Says which tutorials the player still has to see. Callers set a property to false before they show its tutorial, so that it appears only once.
public sealed partial class AdditionalGameManager
{
    /// <summary>Most tutorials are only for beginners, who have won at most this many levels.</summary>
    private const int BeginnerLevelCount = 10;

    // ---- the map ----

    /// <summary>Whether to show the tutorial about the button that opens the puzzle games.</summary>
    public bool CanGuideClickEntrance
    {
        get => IsPending(PrefKeys.TileGameGuideClickEntrance);
        set => SetPending(PrefKeys.TileGameGuideClickEntrance, value);
    }

    /// <summary>Whether to show the tutorial about starting the first level.</summary>
    public bool CanGuideActivityOpen
    {
        get => IsPending(PrefKeys.TileGameGuideActivityOpen);
        set => SetPending(PrefKeys.TileGameGuideActivityOpen, value);
    }

    /// <summary>Whether to show the tutorial about starting the next level.</summary>
    public bool CanGuideQuickEnterLevel
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideQuickEnterLevel);
        set => SetPending(PrefKeys.TileGameGuideQuickEnterLevel, value);
    }

    /// <summary>Whether to show the tutorial about the first gift on the map.</summary>
    public bool CanGuideCheckPointGift
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideCheckPointGift);
        set => SetPending(PrefKeys.TileGameGuideCheckPointGift, value);
    }

    /// <summary>Whether to show the tutorial about playing a level again for more stars.</summary>
    public bool CanGuideRepeatPlay
    {
        get => PlayMode != SideGameId.Tiles && IsPending(PrefKeys.TileGameGuideRepeatPlay);
        set => SetPending(PrefKeys.TileGameGuideRepeatPlay, value);
    }

    /// <summary>Whether to show the tutorial about the rewards for a won level.</summary>
    public bool CanGuideLevelPass
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideLevelPass);
        set => SetPending(PrefKeys.TileGameGuideLevelPass, value);
    }

    // ---- the rules of the games ----

    /// <summary>Whether to explain the rules of the tile game.</summary>
    public bool CanGuideRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideRules);
        set => SetPending(PrefKeys.TileGameGuideRules, value);
    }

    /// <summary>Whether to explain the rules of the memory game.</summary>
    public bool CanGuideFlipRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideFlipRules);
        set => SetPending(PrefKeys.TileGameGuideFlipRules, value);
    }

    /// <summary>Whether to explain the rules of the game of pairs.</summary>
    public bool CanGuideMajiangRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideMajiangRules);
        set => SetPending(PrefKeys.TileGameGuideMajiangRules, value);
    }

    /// <summary>Whether to explain the rules of the bowl game.</summary>
    public bool CanGuideTile3DRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideTile3DRules);
        set => SetPending(PrefKeys.TileGameGuideTile3DRules, value);
    }

    /// <summary>Whether to explain the rules for levels of the block game that are won with points.</summary>
    public bool CanGuideBlockRulesAchieveScore
    {
        get => IsPendingForBeginners(PrefKeys.BlockGuideRulesAchieveScore);
        set => SetPending(PrefKeys.BlockGuideRulesAchieveScore, value);
    }

    /// <summary>Whether to explain the rules for levels of the block game in which gems are collected.</summary>
    public bool CanGuideBlockRulesGem
    {
        get => IsPendingForBeginners(PrefKeys.BlockGuideRulesGem);
        set => SetPending(PrefKeys.BlockGuideRulesGem, value);
    }

    // ---- helpers such as undo ----

    /// <summary>Whether to show the tutorial about the helpers of the tile game, such as undo.</summary>
    public bool CanGuideProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideProps);
        set => SetPending(PrefKeys.TileGameGuideProps, value);
    }

    /// <summary>Whether to show the tutorial about the helpers of the memory game, such as the hint.</summary>
    public bool CanGuideFlipProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideFlipProps);
        set => SetPending(PrefKeys.TileGameGuideFlipProps, value);
    }

    /// <summary>Whether to show the tutorial about the helpers of the game of pairs, such as the magnet.</summary>
    public bool CanGuideMajiangProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideMajiangProps);
        set => SetPending(PrefKeys.TileGameGuideMajiangProps, value);
    }

    /// <summary>Whether to show the tutorial about the flashlight, a helper in the game of pairs.</summary>
    public bool CanGuideMajiangFlashlightProp
    {
        get => IsPending(PrefKeys.TileGameGuideMajiangFlashlight);
        set => SetPending(PrefKeys.TileGameGuideMajiangFlashlight, value);
    }

    /// <summary>Whether to show the tutorial about the helpers of the bowl game, such as the magnet.</summary>
    public bool CanGuideTile3DProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideTile3DProps);
        set => SetPending(PrefKeys.TileGameGuideTile3DProps, value);
    }

    /// <summary>Whether to show the tutorial about the helpers of the block game, such as the bomb.</summary>
    public bool CanGuideBlockProps
    {
        get => IsPendingForBeginners(PrefKeys.BlockGuideProps);
        set => SetPending(PrefKeys.BlockGuideProps, value);
    }

    private static bool IsPending(string key) => UPlayerPrefs.GetBool(key, true);
    private bool IsPendingForBeginners(string key) => CurLevel <= BeginLevelId + BeginnerLevelCount && IsPending(key);
    private static void SetPending(string key, bool value) => UPlayerPrefs.SetBool(key, value);
}

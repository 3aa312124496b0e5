namespace Quillet.Game.SideGames;

// Stores which tutorials (guides) the player hasn't seen yet. The caller sets the property to false before it shows the tutorial. So a tutorial
// isn't repeated if the player leaves it half-way.
public sealed partial class AdditionalGameManager
{
    private const int GuidedLevelCount = 10;

    /// <summary>The last level in which tutorials for beginners are shown.</summary>
    public int LastGuidedLevel => BeginLevelId + GuidedLevelCount;

    /// <summary>The tutorial that points at the button on the word map.</summary>
    public bool CanGuideClickEntrance
    {
        get => IsPending(PrefKeys.TileGameGuideClickEntrance);
        set => SetPending(PrefKeys.TileGameGuideClickEntrance, value);
    }

    /// <summary>The tutorial on the first visit to the map. It points at the button that starts a level.</summary>
    public bool CanGuideActivityOpen
    {
        get => IsPending(PrefKeys.TileGameGuideActivityOpen);
        set => SetPending(PrefKeys.TileGameGuideActivityOpen, value);
    }

    /// <summary>The tutorial after the first level. It points at the button that starts the next level.</summary>
    public bool CanGuideQuickEnterLevel
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideQuickEnterLevel);
        set => SetPending(PrefKeys.TileGameGuideQuickEnterLevel, value);
    }

    /// <summary>The tutorial that points at the first gift that the player has earned.</summary>
    public bool CanGuideCheckPointGift
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideCheckPointGift);
        set => SetPending(PrefKeys.TileGameGuideCheckPointGift, value);
    }

    /// <summary>The tutorial about playing a level again for more stars.</summary>
    public bool CanGuideRepeatPlay
    {
        get => PlayMode != SideGameId.Tiles && IsPending(PrefKeys.TileGameGuideRepeatPlay);
        set => SetPending(PrefKeys.TileGameGuideRepeatPlay, value);
    }

    /// <summary>The tutorial about the rewards of a won level.</summary>
    public bool CanGuideLevelPass
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideLevelPass);
        set => SetPending(PrefKeys.TileGameGuideLevelPass, value);
    }

    /// <summary>The tutorial that explains the rules of the tile game.</summary>
    public bool CanGuideRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideRules);
        set => SetPending(PrefKeys.TileGameGuideRules, value);
    }

    /// <summary>The tutorial that explains the rules of the memory game.</summary>
    public bool CanGuideFlipRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideFlipRules);
        set => SetPending(PrefKeys.TileGameGuideFlipRules, value);
    }

    /// <summary>The tutorial that explains the rules of the game of pairs.</summary>
    public bool CanGuideMajiangRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideMajiangRules);
        set => SetPending(PrefKeys.TileGameGuideMajiangRules, value);
    }

    /// <summary>The tutorial that explains the rules of the bowl game.</summary>
    public bool CanGuideTile3DRules
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideTile3DRules);
        set => SetPending(PrefKeys.TileGameGuideTile3DRules, value);
    }

    /// <summary>The tutorial that explains the block game in levels that are won with points.</summary>
    public bool CanGuideBlockRulesAchieveScore
    {
        get => IsPendingForBeginners(PrefKeys.BlockGuideRulesAchieveScore);
        set => SetPending(PrefKeys.BlockGuideRulesAchieveScore, value);
    }

    /// <summary>The tutorial that explains the block game in levels in which the player collects gems.</summary>
    public bool CanGuideBlockRulesGem
    {
        get => IsPendingForBeginners(PrefKeys.BlockGuideRulesGem);
        set => SetPending(PrefKeys.BlockGuideRulesGem, value);
    }

    /// <summary>The tutorial that explains the helpers (props) of the tile game, such as undo.</summary>
    public bool CanGuideProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideProps);
        set => SetPending(PrefKeys.TileGameGuideProps, value);
    }

    /// <summary>The tutorial that explains the helpers of the memory game.</summary>
    public bool CanGuideFlipProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideFlipProps);
        set => SetPending(PrefKeys.TileGameGuideFlipProps, value);
    }

    /// <summary>The tutorial that explains the helpers of the game of pairs.</summary>
    public bool CanGuideMajiangProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideMajiangProps);
        set => SetPending(PrefKeys.TileGameGuideMajiangProps, value);
    }

    /// <summary>The tutorial that explains the flashlight of the game of pairs to players who know its other helpers already.</summary>
    public bool CanGuideMajiangFlashlightProp
    {
        get => IsPending(PrefKeys.TileGameGuideMajiangFlashlight);
        set => SetPending(PrefKeys.TileGameGuideMajiangFlashlight, value);
    }

    /// <summary>The tutorial that explains the helpers of the bowl game.</summary>
    public bool CanGuideTile3DProps
    {
        get => IsPendingForBeginners(PrefKeys.TileGameGuideTile3DProps);
        set => SetPending(PrefKeys.TileGameGuideTile3DProps, value);
    }

    /// <summary>The tutorial that explains the helpers of the block game.</summary>
    public bool CanGuideBlockProps
    {
        get => IsPendingForBeginners(PrefKeys.BlockGuideProps);
        set => SetPending(PrefKeys.BlockGuideProps, value);
    }

    private static bool IsPending(string key) => UPlayerPrefs.GetBool(key, true);
    private bool IsPendingForBeginners(string key) => CurLevel <= LastGuidedLevel && IsPending(key);
    private static void SetPending(string key, bool value) => UPlayerPrefs.SetBool(key, value);
}

using static Quillet.Game.PrefKeys;

namespace Quillet.Game.SideGames;

// Says which tutorials the player still has to see. Callers set a property to false before they show its tutorial, so that it appears only once.
public sealed partial class AdditionalGameManager
{
    /// <summary>Most tutorials are only for beginners, who have won at most this many levels.</summary>
    private const int BeginnerLevelCount = 10;

    // ---- the map ----

    /// <summary>The tutorial about the button that opens the puzzle games.</summary>
    public bool CanGuideClickEntrance { get => IsDue(TileGameGuideClickEntrance); set => SetDue(TileGameGuideClickEntrance, value); }

    /// <summary>The tutorial about starting the first level.</summary>
    public bool CanGuideActivityOpen { get => IsDue(TileGameGuideActivityOpen); set => SetDue(TileGameGuideActivityOpen, value); }

    /// <summary>The tutorial about starting the next level.</summary>
    public bool CanGuideQuickEnterLevel { get => IsDueForBeginner(TileGameGuideQuickEnterLevel); set => SetDue(TileGameGuideQuickEnterLevel, value); }

    /// <summary>The tutorial about the first gift on the map.</summary>
    public bool CanGuideCheckPointGift { get => IsDueForBeginner(TileGameGuideCheckPointGift); set => SetDue(TileGameGuideCheckPointGift, value); }

    /// <summary>The tutorial about playing a level again for more stars.</summary>
    public bool CanGuideRepeatPlay
    {
        get => PlayMode != SideGameId.Tiles && IsDue(TileGameGuideRepeatPlay);
        set => SetDue(TileGameGuideRepeatPlay, value);
    }

    /// <summary>The tutorial about the rewards for a won level.</summary>
    public bool CanGuideLevelPass { get => IsDueForBeginner(TileGameGuideLevelPass); set => SetDue(TileGameGuideLevelPass, value); }

    // ---- the rules of the games ----

    // Flip stands for the memory game, Majiang for the game of pairs, and Tile3D for the bowl game. Names without a game belong to the tile game. The
    // block game has two tutorials: one for levels that are won with points, and one for levels in which the player collects gems.
    public bool CanGuideRules { get => IsDueForBeginner(TileGameGuideRules); set => SetDue(TileGameGuideRules, value); }
    public bool CanGuideFlipRules { get => IsDueForBeginner(TileGameGuideFlipRules); set => SetDue(TileGameGuideFlipRules, value); }
    public bool CanGuideMajiangRules { get => IsDueForBeginner(TileGameGuideMajiangRules); set => SetDue(TileGameGuideMajiangRules, value); }
    public bool CanGuideTile3DRules { get => IsDueForBeginner(TileGameGuideTile3DRules); set => SetDue(TileGameGuideTile3DRules, value); }
    public bool CanGuideBlockRulesAchieveScore { get => IsDueForBeginner(BlockGuideRulesAchieveScore); set => SetDue(BlockGuideRulesAchieveScore, value); }
    public bool CanGuideBlockRulesGem { get => IsDueForBeginner(BlockGuideRulesGem); set => SetDue(BlockGuideRulesGem, value); }

    // ---- the helpers of the games, such as undo ----

    public bool CanGuideProps { get => IsDueForBeginner(TileGameGuideProps); set => SetDue(TileGameGuideProps, value); }
    public bool CanGuideFlipProps { get => IsDueForBeginner(TileGameGuideFlipProps); set => SetDue(TileGameGuideFlipProps, value); }
    public bool CanGuideMajiangProps { get => IsDueForBeginner(TileGameGuideMajiangProps); set => SetDue(TileGameGuideMajiangProps, value); }
    public bool CanGuideMajiangFlashlightProp { get => IsDue(TileGameGuideMajiangFlashlight); set => SetDue(TileGameGuideMajiangFlashlight, value); }
    public bool CanGuideTile3DProps { get => IsDueForBeginner(TileGameGuideTile3DProps); set => SetDue(TileGameGuideTile3DProps, value); }
    public bool CanGuideBlockProps { get => IsDueForBeginner(BlockGuideProps); set => SetDue(BlockGuideProps, value); }

    private static bool IsDue(string key) => UPlayerPrefs.GetBool(key, true);
    private bool IsDueForBeginner(string key) => CurLevel <= BeginLevelId + BeginnerLevelCount && IsDue(key);
    private static void SetDue(string key, bool value) => UPlayerPrefs.SetBool(key, value);
}

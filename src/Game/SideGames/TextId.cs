namespace Quillet.Game.SideGames;

/// <summary>The ids of texts in the puzzle games. Their names say what the texts are about.</summary>
internal static class TextId
{
    /// <summary>A text with a placeholder for the number of a level.</summary>
    public const int LevelNumber = 95004;

    public const int HowToPlay = 95017;

    // Texts that explain the rules of a game, or invite the player to its first level
    public const int RulesOfTileGame = 95018, RulesOfMemoryGame = 95060, RulesOfPairs = 95076, StartTileJourney = 95027;

    // Texts of the tutorials on the map
    public const int PlayNextLevel = 95038, OpenGift = 95039, ReplayForStars = 95064;

    // Texts of the tutorials that explain the rules
    public const int TapFirstOfPair = 95071, TapFreeTile = 95077, TapTileThatFreesOthers = 95078, ClearEveryPair = 95079;
    public const int TurnTileOver = 95053, TapMatchingTile = 95054, PairIsCleared = 95055, WatchTheTime = 95056;
    public const int TapFirstOfThree = 95089, TapSecondOfThree = 95029, TapThirdOfThree = 95030, TrayIsSmall = 95090, CollectGoals = 95084;

    // Texts of the tutorials about helpers such as undo
    public const int HereAreProps = 95032, HereArePropsOfBowlGame = 95091, PropsAreYours = 95036;

    // Texts of the questions after a loss, or before the player leaves a level
    public const int NoMoreRoom = 95127, SoClose = 95128, TimeIsUp = 95011;
    public const int ContinueFromHere = 95048, TakeBackSomeTiles = 95129, TakeBackLastTile = 95133, ClearTheTray = 95132;
    public const int ShuffleTiles = 95130, MagnetFindsMatch = 95131, SwapSomeTiles = 95126;
    public const int GiveUp = 95049, Continue = 95050, Shuffle = 95081, UseMagnet = 95083, MoreTime = 95095;
    public const int LeaveLevel = 95065, ProgressIsLost = 95069, ExitBowlGame = 95022, ContinueBowlGame = 95021;

    // Texts for maps where the player has to go back after a loss. The first two have a placeholder for a level.
    public const int ContinueWithLevel = 95013, FlyBackToLevel = 95136, GiveUpAndFlyBack = 95015, ContinueOnMap = 95016;

    // Texts of the questions about playing a level again
    public const int WantToPlayAgain = 95066, PlayThisLevelAgain = 95063, PlayAgain = 95062, GiveUpLevel = 95061;
    public const int RestartCostsHeart = 95067, RestartCostsCoins = 95068;
}

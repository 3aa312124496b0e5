namespace Quillet.Game.SideGames;

/// <summary>Ids of texts that the puzzle games show. They are named after what the texts say.</summary>
internal static class TextId
{
    /// <summary>With a placeholder for the number.</summary>
    public const int LevelNumber = 95004;

    public const int HowToPlay = 95017;

    // Tutorials on the map
    public const int PlayNextLevel = 95038, OpenGift = 95039, ReplayForStars = 95064;

    // Tutorials that explain the rules
    public const int TapFirstOfPair = 95071, TapFreeTile = 95077, TapTileThatFreesOthers = 95078, ClearEveryPair = 95079;
    public const int TurnTileOver = 95053, TapMatchingTile = 95054, PairIsCleared = 95055, WatchTheTime = 95056;
    public const int TapFirstOfThree = 95089, TapSecondOfThree = 95029, TapThirdOfThree = 95030, TrayIsSmall = 95090, CollectGoals = 95084;

    // Tutorials that explain the helpers
    public const int HereAreProps = 95032, HereArePropsOfBowlGame = 95091, PropsAreYours = 95036;

    // Questions after a loss, or before the player leaves a level
    public const int NoMoreRoom = 95127, SoClose = 95128, TimeIsUp = 95011;
    public const int ContinueFromHere = 95048, TakeBackSomeTiles = 95129, TakeBackLastTile = 95133, ClearTheTray = 95132;
    public const int ShuffleTiles = 95130, MagnetFindsMatch = 95131, SwapSomeTiles = 95126;
    public const int GiveUp = 95049, Continue = 95050, Shuffle = 95081, UseMagnet = 95083, MoreTime = 95095;
    public const int LeaveLevel = 95065, ProgressIsLost = 95069, ExitBowlGame = 95022, ContinueBowlGame = 95021;

    // Questions on maps where a lost level sends the player back. The first two texts have a placeholder for a level.
    public const int ContinueWithLevel = 95013, FlyBackToLevel = 95136, GiveUpAndFlyBack = 95015, ContinueOnMap = 95016;

    // Questions about playing a level again
    public const int WantToPlayAgain = 95066, PlayThisLevelAgain = 95063, PlayAgain = 95062, GiveUpLevel = 95061;
    public const int RestartCostsHeart = 95067, RestartCostsCoins = 95068;
}

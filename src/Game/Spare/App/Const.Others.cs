/*
 * Holds constants for layout, rewards, limits, report names, asset names and store pages, as one
 * part of the static class Const. They are compile-time values, so they can be used in other
 * constants, attributes and case labels. The compiler copies them into the code that uses them, so
 * an assembly built separately keeps the old value until it is rebuilt.
 */
namespace Quillet.Game;

// Further constants and web addresses.
public static partial class Const
{
    // The crossword
    public const float CELL_GAP_COEF = 0;
    public const float COL_GAP_COEF = 0.4f;

    // Rewards, in coins
    public const int PER_STAR_REWARD = 1;
    public const int RATE_REWARD = 25;
    public const int FBLogin_REWARD = 500;

    // Limits, levels and times
    public const int addLifeCount = 3;
    public const int OpenShopMaxTimes = 30;
    public const int CompleteMaxLevel = 110;
    public const int PiggyBankLevel = 4;
    public const int PiggyBankActiveLevel = 13;
    public const int InstallAppMaxDays = 5;
    public const int RewardVideoResetPerHours = 8;
    public const int SubscriptionRewardMultiHintTime = 6;
    public const int SubscriptionLoopTime = 21600;
    public const float RankPanelWaitloading = 0.2f;

    // Names used in reports, and names of player groups
    public const string WordGroups = "ABC";
    public const bool DEAndFRForceGroup = true;
    public const string DEAndFRForceGroupName = "A";
    public const string SpecificHintCostCount = "hint12";
    public const string MultiHintCostCount = "hint13";
    public const string MapLevelTag = "MapLevel";

    // Names of folders and files
    public const string SoundBundleFolder = "Sound";
    public const string MusicBundleFolder = "Music";
    public const string ConfigFBcache = "fb.jpg";
    /// <summary>
    /// The underscore ends the number, so the prefix matches "1_a" but not "10_a" or "12_a".
    /// </summary>
    public const string BackGroundFirstWorldPrefix = "1_";
    public const string assetBundleLocalPath = "local";
    public const string assetBundleOnlinePath = "online";
    public const string ServerWordFolderName = "WordQuillet_ABC_Android";
    /// <summary>
    /// Unlike the folder names above, this one has a slash at both ends, so it can be joined to a
    /// base address and a file name without adding any.
    /// </summary>
    public const string OnLineActivitysAssetFolder = "/WordQuilletAssets/Android/online/halloween/";
    public const string MapText = "mapdata";
    public const string verticalShort = "V";
    public const string LocalActivityConfigFileName = "ActivityConfig";
    public const string LocalTileLevelJam3dConfig = "TileLevelConfig_Jam3d";
    public const string LocalTileThreeClearLevel = "TileThreeClearLevel_Sheet1";

    // Pages in an app store
    public const string APPSTORE_URL = "market://details?id=com.glyphnest.lattice.en";
    /// <summary>
    /// The market scheme is opened by a store app, not loaded as a web page.
    /// </summary>
    public const string CalmAPPSTORE_URL = "market://details?id=com.glyphnest.android";
}

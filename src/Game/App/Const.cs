using Quillet.Service.Endpoints;

namespace Quillet.Game;

/// <summary>Constants and web addresses that many parts of the game use.</summary>
public static partial class Const
{
    // The crossword
    public const float CELL_MAX_SIZE = 180;
    public const char AnswerSplit = '|';

    // Prices and rewards, in coins
    public const int DEFAULT_CURRENCY = 200;
    public const int HINT_COST = 50;
    public const int SPECIFIC_HINT_COST = 100;
    public const int MULTI_HINT_COST = 280;
    public const int VIDEO_REWARD = 25;
    public const int SUBLEVEL_REWARD = 25;
    public const int DAILY_REWARD = 15;
    public const int ButterFlyMoveCoin = 280;
    public const int HalloweenMoveCoin = 280;

    // Numbers of levels and lives
    public const int NUM_SUBWORLD = 5;
    public const int NUM_FIRSTLEVEL = 12;
    public const int NUM_LEVEL = 18;
    public const int LifeMaxCount = 3;
    public const int LifeCountInfinity = 999;

    // The level that the player must reach to unlock each feature
    public const int EventsOpenLevel = 15;
    public const int DailyUnlockLevel = 31;
    public const int InboxUnlockLevel = 41;
    public const int RankingUnlockLevel = 71;

    // The result of a level
    public const int DONTWIN = 0;
    public const int WIN = 1;
    public const int FAIL = 2;

    // Names used in reports, and names of player groups
    public const string AppName = "com.glyphnest.play.lexipuzzle.ios.us.";
    public const string DefaultTag = "campaign";
    public const string DefaultWordGroups = "Default";
    public const string EconomicTag = "test_price";
    public const string NormalHintCostCoin = "hint1";
    public const string SpecificHintCostCoin = "hint2";
    public const string MultiHintCostCoin = "hint3";
    public const string NormalHintCostCount = "hint11";
    public const string Rebirth = "Rebirth";
    public const string BuyLife = "BuyLife";
    public const string Holiday_Rebirth = "Holiday_Rebirth";
    public const string Holiday_BuyLife = "Holiday_BuyLife";
    public const string BeeHintUsed = "BeeHintUsed";

    // Names of folders and files with pictures and configuration
    public const string SubWordIconFolder = "icons";
    public const string ActivitysBundleFolder = "Activitys";
    public const string BackgroundFolder = "background";
    public const string BackgroundEffectFolder = "bgeffect";
    public const string ConfigBundleFolder = "config";
    public const string ProductTextAsset = "iap_android";
    public const string LocalEffectTextAsset = "bgeffect";
    public const string LoginBGName = "login_bg";
    public const string BackGroundBlurWorldSuffix = "_b";

    // Names of folders and files with levels
    public const string LevelFolder = "level";
    public const string LevelText = "level_{0}_{1}";
    public const string HorizontalShort = "H";
    public const string HorizontalAloneShort = "HA";
    public const string verticalAloneShort = "VA";
    public const string BonusFolder = "extraword";
    public const string DailyLevelFolder = "dailylevel";
    public const string DailyLevelText = "daily_level_{0}";
    public const string ButterflyLevelFolder = "butterflylevel";
    public const string ButterflyLeveText = "butterfly_level_{0}";
    public const string GoldPigLevelFolder = "goldpiglevel";

    // Names of files with configuration tables
    public const string LocalMainConfigFileName = "AdsConfig";
    public const string LocalButterflyConfigFileName = "butterflyconfig";
    public const string LocalGoldPigConfigFileName = "postcardconfig";
    public const string LocalBeeConfig = "BeforeGameConfig_BeforeGameConfig";
    public const string LocalUserTrackConfig = "UserTrackConfig_Sheet1";
    public const string LocalTileLevelConfig = "TileLevelConfig_Normal";

    /// <summary>
    /// The levels of the pairs game. Elsewhere, "flip" is the memory game, whose levels are in "TileLevelConfig_Memory".
    /// </summary>
    public const string LocalTileLevelFlipConfig = "TileLevelConfig_Flip";

    public const string LocalTileLevel3dConfig = "TileLevelConfig_3d";
    public const string LocalTileLevelBlockConfig = "TileLevelConfig_Block";
    public const string LocalTileOpenConfig = "TileOpenConfig_Sheet1";
    public const string LocalTileShopConfig = "TileShopConfig_Sheet1";
    public const string LocalUISystemConfig = "UISystemConfig_Sheet1";
    public const string LocalLocalizationConfig = "LocalizationConfig_Sheet1";
    public const string LevelUnlockConfig = "LevelLoopConfig_Sheet1";
    public const string LocalBlockGenerateLogicConfig = "BlockGenerateLogic_Sheet1";
    public const string LocalBlockJourneyLevelConfig = "BlockJourneyLevel_Sheet1";
    public const string LocalBlockPoolConfig = "BlockPool_Sheet1";

    private static readonly PerStage<bool> AutoPlayPerStage = new();
    private static readonly PerStage<string> ServerRootUrlPerStage =
        new(static () => CreateUrl("http", Settings.FileHost, "/WordQuilletAssets/Android/local/"));

    /// <summary>What a quest or a holiday task counts. Saved games and tables contain the numbers, so new types come last.</summary>
    public enum EventQuestType
    {
        COIN, LEVEL, COMBO, SCORE, BOUNS, INVITEDFRIENDS, NORMAL_LEVEL, BUTTERFLY_LEVEL, USE_HINT1, USE_HINT2, USE_HINT3,
        PAY_MONEY, BUY_COINS, DAILY_STAR,
    }

    /// <summary>Whether the game plays levels by itself. Can be switched on in the testers' console.</summary>
    public static bool AutoPlay { get => AutoPlayPerStage.Value; set => AutoPlayPerStage.Value = value; }

    public static string APP_EMAIL => Settings.SupportEmail;
    public static string FACEBOOKMAINURL => Settings.CommunityPage;
    public static string PrivacyPolicyUrl => Settings.PrivacyPage;
    public static string TermsOfServiceUrl => Settings.TermsPage;

    /// <summary>The ids of advertising campaigns whose players are counted separately.</summary>
    public static string[] UAC_CampaignID => Settings.CampaignIds.Split(',', StringSplitOptions.RemoveEmptyEntries);

    // The addresses of web services. An address is empty if the settings don't name the host that it needs.
    public static string BackgroundListUrl => CreateApiUrl("/api/glyphFair/onlineimg?platform=android_quillet_new");
    public static string ServerTimeURL => CreateApiUrl("/api/glyphFair/checkCurTime");
    public static string OFFICIALURL => CreateApiUrl("/api/glyphFair/initConfig");
    public static string NetSurperUrl => CreateApiUrl("/api/glyphFair/initConfigV4");
    public static string ShopConfigUrl => CreateApiUrl("/api/glyphFair/parameterInit");
    public static string ActivityBackgroundsUrl => CreateApiUrl("/api/glyphFair/activebg");
    public static string OFFICIAL_REPORT_WORD_URL => CreateApiUrl("/api/glyphFair/getListWordInit");
    public static string ActivityConfigUrl => CreateApiUrl("/api/glyphFair/getActivityInit");
    public static string Holiday_Config_Url => CreateApiUrl("/api/glyphFair/taskInit");
    public static string BundleVersionCodeUrl => CreateApiUrl("/api/glyphFair/getWordsResource");
    public static string DictionaryUrl => CreateApiUrl("/api/dictionary/search");
    public static string OnLineBundleURL => CreateUrl("http", Settings.BundleHost, "/glyphpuzzle/AssetBundles/");

    /// <summary>The address from which the game downloads its bundles (packed game files). The server's configuration can change it.</summary>
    public static string ServerRootUrl { get => ServerRootUrlPerStage.Value; set => ServerRootUrlPerStage.Value = value; }

    /// <summary>The address of the files for events. Each version of the game has its own, and so have release and debug builds.</summary>
    public static string ActivityFilesUrl => CreateUrl("https", Settings.FileHost,
        $"/activityfiles/WordQuillet/Android/{BuildName}/{PlatformUtil.GetVersionName()}/");

    /// <summary>
    /// The address from which the game downloads patches. If the settings name no host for files, the game's own service provides them.
    /// </summary>
    public static string PatchRootUrl =>
        GetActivityFilesUrlOr($"{BundleEndpoints.FilesPath}Android/{BuildName}/{PlatformUtil.GetVersionName()}/");

    /// <summary>The address from which the game downloads new tables for the puzzle games.</summary>
    public static string TileConfigUrl => GetActivityFilesUrlOr("/") + TileConst.configPath;

    /// <summary>The address to which the game sends statistics.</summary>
    public static string StatisticsUrl => CreateHostOrServiceUrl(Settings.StatisticsHost, "/");

    private static string BuildName => PlatformUtil.GetAppIsRelease(ignoresForcedRelease: false) ? "Release" : "Debug";

    /// <summary>Returns the address to which the game sends reports.</summary>
    public static string GetReportUrl(string path) => CreateApiUrl(path);

    /// <summary>Returns the address of a service for players, such as saved games, friends or gifts.</summary>
    public static string GetCloudUrl(string path) => CreateServiceUrl(Settings.CloudHost, path);

    /// <param name="servicePath">
    /// The path on the game's own service. The files are downloaded from there if the settings name no host for files.
    /// </param>
    private static string GetActivityFilesUrlOr(string servicePath)
    {
        var url = ActivityFilesUrl;
        return url != "" ? url : CreateApiUrl(servicePath);
    }

    private static string CreateApiUrl(string path) => CreateServiceUrl(Settings.ApiHost, path);

    /// <summary>If the game was started with the address of a service, uses that service. Otherwise, uses the host from the settings.</summary>
    private static string CreateServiceUrl(string host, string path) => ServiceConnection.IsLocalAddress(ServiceConnection.Address)
        ? CreateHostOrServiceUrl(host, path)
        : ServiceConnection.Address + path;

    /// <summary>Returns an address on the given host. If the settings name no host, uses the game's own service.</summary>
    private static string CreateHostOrServiceUrl(string host, string path)
    {
        var url = CreateUrl("https", host, path);
        return url != "" ? url : ServiceConnection.Address + path;
    }

    /// <summary>Joins a host and a path to an address. Returns an empty text if there is no host.</summary>
    /// <param name="scheme">Only used if <paramref name="host"/> has none.</param>
    /// <param name="host">A host's name, or a whole address with its scheme.</param>
    public static string CreateUrl(string scheme, string host, string path)
    {
        if (host == "") return "";
        var prefix = host.Contains("://") ? "" : $"{scheme}://";
        return prefix + host.TrimEnd('/') + path;
    }
}

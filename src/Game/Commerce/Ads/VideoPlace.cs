using RewardLocation = Quillet.Game.PropStatisticsData.RewardLocation;

namespace Quillet.Game;

/// <summary>
/// A place in the game that offers a video ad for a reward, with its configuration and its reports. To add a place, add an entry to
/// <see cref="All"/>.
/// </summary>
public sealed class VideoPlace
{
    public static IReadOnlyList<VideoPlace> All { get; } =
    [
        // The button in a level of the road, see GameTV
        new(AdManager.REWARD_GAME, RewardLocation.game_rewarded_ad, static ads => ads.GamePlayRewardVideoConfig)
        {
            LogName = "game",
            ReportClick = ReportDataManager.GameRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.GameRewardVideoComplete,
        },
        // A dialog after the shop was closed, see StoreDialog
        new(AdManager.REWARD_SHOP, RewardLocation.game_shop_ad, static ads => ads.ShopRewardVideoConfig)
        {
            LogName = "shop",
            ReportClick = ReportDataManager.RewardVideoButtonClick,
            ReportCompletion = ReportDataManager.RewardVedioPlaySuccess,
        },
        // A dialog after the gift pack was closed, see PromoteDialog
        new(AdManager.REWARD_LACKCOIN, RewardLocation.lackcoin_ad, static ads => ads.LackCoinRewardVideoConfig)
        {
            LogName = "lack coin",
            ReportClick = ReportDataManager.LackCoinRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.LackCoinRewardVideoComplete,
        },
        // The button in the NewWinDialog
        new(AdManager.REWARD_SUBWORLD, RewardLocation.subworld_ad, static ads => ads.SubworldRewardVideoConfig)
        {
            LogName = "sub world",
            ReportClick = ReportDataManager.SubWorldRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.SubWorldRewardVideoComplete,
        },
        // At the moment, no part of the game offers this video
        new(AdManager.REWARD_BONUSWORD, RewardLocation.bonusword_ad, static ads => ads.BonusWordRewardVideoConfig)
        {
            LogName = "bonus word",
            ReportClick = ReportDataManager.BonusWordRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.BonusWordRewardVideoComplete,
        },
        // The button in the BuyLifeDialog; the Halloween event has its own place for it below
        new(AdManager.REWARD_BUTTERFLY, RewardLocation.butterfly_buylife_ad, static ads => ads.ButterFlyRewardVideoConfig)
        {
            LogName = "butterfly buy life",
            GetPlayerLevel = GetGardenLevel,
            ReportClick = ReportDataManager.ButterFlyRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.ButterFlyRewardVideoComplete,
        },
        // The button in a level of the gardens; again, the Halloween event has its own
        new(AdManager.REWARD_BUTTERFLY_GAME, RewardLocation.butterfly_game_ad, static ads => ads.ButterFlyGameRewardVideoConfig)
        {
            LogName = "butterfly game",
            GetPlayerLevel = GetGardenLevel,
            ReportClick = ReportDataManager.ButterFlyGameRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.ButterFlyGameRewardVideoComplete,
        },
        // A dialog after several wrong words, see MistakeHelp
        new(AdManager.REWARD_WrongWord, RewardLocation.wrong_word_ad, static ads => ads.WrongWordRewardVideoConfig)
        {
            LogName = "wrong word",
            ReportClick = ReportDataManager.WrongWordRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.WrongWordRewardVideoComplete,
        },
        // The button in the PiggyBankDialog
        new(AdManager.REWARD_PiggyBank, RewardLocation.piggy_bank_ad, static ads => ads.PiggyBankRewardVideoConfig)
        {
            LogName = "piggybank",
            ReportCompletion = ReportDataManager.PiggyBankRewardVideoComplete,
        },
        new(AdManager.REWARD_HalloweenLife, RewardLocation.halloween_buylife_ad, static ads => ads.HolidayLifeRewardVideoConfig)
        {
            LogName = "holiday life",
            GetPlayerLevel = GetHalloweenLevel,
            ReportClick = ReportDataManager.HalloweenLifeRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.HalloweenLifeRewardVideoComplete,
        },
        new(AdManager.REWARD_HalloweenGame, RewardLocation.halloween_game_ad, static ads => ads.HolidayGameRewardVideoConfig)
        {
            LogName = "holiday game",
            GetPlayerLevel = GetHalloweenLevel,
            ReportClick = ReportDataManager.HalloweenGameRewardVideoButtonClick,
            ReportCompletion = ReportDataManager.HalloweenGameRewardVideoComplete,
        },
        // This place has no configuration, because BeeHint decides when the video is offered.
        new(AdManager.REWARD_Bee, RewardLocation.bee_ad, static _ => null) { LogName = "bee", ReportClick = ReportDataManager.RewardVideoButtonClick },
    ];

    private readonly Func<UserConfigADs, BaseRewardVideoConfig?> getConfig;

    private VideoPlace(string name, RewardLocation rewardLocation, Func<UserConfigADs, BaseRewardVideoConfig?> getConfig)
    {
        Name = name;
        RewardLocation = rewardLocation;
        this.getConfig = getConfig;
    }

    public string Name { get; }

    /// <summary>The name under which the statistics count the reward for the video.</summary>
    public RewardLocation RewardLocation { get; }

    /// <summary>The name of the place in log lines.</summary>
    public string LogName { get; private init; } = "";

    /// <summary>
    /// Returns the player's level in the play mode to which the place belongs. It must have reached <see cref="BaseRewardVideoConfig.BeginLevel"/>
    /// before a video is offered.
    /// </summary>
    public Func<int> GetPlayerLevel { get; private init; } = static () => Data.LevelData.CurrentAbsUnlockLevel;

    /// <summary>Reports that the player has clicked the button that starts the video.</summary>
    public Action? ReportClick { get; private init; }

    /// <summary>Reports that the player has earned the reward for the video.</summary>
    public Action? ReportCompletion { get; private init; }

    /// <summary>The configuration of this place, or null if this player isn't offered videos here.</summary>
    public BaseRewardVideoConfig? Config => getConfig(Data.BusinessData.ConfigData.ADsConfig);

    public static VideoPlace? Find(string name) => All.FirstOrDefault(place => place.Name == name);

    private static int GetGardenLevel() => Data.LevelData.ButterFlyTotalUnLockedLevel;
    private static int GetHalloweenLevel() => Data.BigActivitysdata.localHalloweenData.playedLevel;
}

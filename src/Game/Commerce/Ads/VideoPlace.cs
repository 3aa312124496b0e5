using RewardLocation = Quillet.Game.PropStatisticsData.RewardLocation;

namespace Quillet.Game;

/// <summary>
/// A place in the game where players may watch a video for a reward: what it is called, which row rules it, from which level on,
/// and what is reported. A new place is an entry here.
/// </summary>
public sealed class VideoPlace
{
    public static IReadOnlyList<VideoPlace> All { get; } =
    [
        new(AdManager.REWARD_GAME, RewardLocation.game_rewarded_ad, static ads => ads.GamePlayRewardVideoConfig)
        {
            Title = "game", Asked = ReportDataManager.GameRewardVideoButtonClick, Watched = ReportDataManager.GameRewardVideoComplete,
        },
        new(AdManager.REWARD_SHOP, RewardLocation.game_shop_ad, static ads => ads.ShopRewardVideoConfig)
        {
            Title = "shop", Asked = ReportDataManager.RewardVideoButtonClick, Watched = ReportDataManager.RewardVedioPlaySuccess,
        },
        new(AdManager.REWARD_LACKCOIN, RewardLocation.lackcoin_ad, static ads => ads.LackCoinRewardVideoConfig)
        {
            Title = "lack coin", Asked = ReportDataManager.LackCoinRewardVideoButtonClick, Watched = ReportDataManager.LackCoinRewardVideoComplete,
        },
        new(AdManager.REWARD_SUBWORLD, RewardLocation.subworld_ad, static ads => ads.SubworldRewardVideoConfig)
        {
            Title = "sub world", Asked = ReportDataManager.SubWorldRewardVideoButtonClick, Watched = ReportDataManager.SubWorldRewardVideoComplete,
        },
        new(AdManager.REWARD_BONUSWORD, RewardLocation.bonusword_ad, static ads => ads.BonusWordRewardVideoConfig)
        {
            Title = "bonus word", Asked = ReportDataManager.BonusWordRewardVideoButtonClick, Watched = ReportDataManager.BonusWordRewardVideoComplete,
        },
        new(AdManager.REWARD_BUTTERFLY, RewardLocation.butterfly_buylife_ad, static ads => ads.ButterFlyRewardVideoConfig)
        {
            Title = "butterfly buy life", Level = ButterflyLevel,
            Asked = ReportDataManager.ButterFlyRewardVideoButtonClick, Watched = ReportDataManager.ButterFlyRewardVideoComplete,
        },
        new(AdManager.REWARD_BUTTERFLY_GAME, RewardLocation.butterfly_game_ad, static ads => ads.ButterFlyGameRewardVideoConfig)
        {
            Title = "butterfly game", Level = ButterflyLevel,
            Asked = ReportDataManager.ButterFlyGameRewardVideoButtonClick, Watched = ReportDataManager.ButterFlyGameRewardVideoComplete,
        },
        new(AdManager.REWARD_WrongWord, RewardLocation.wrong_word_ad, static ads => ads.WrongWordRewardVideoConfig)
        {
            Title = "wrong word", Asked = ReportDataManager.WrongWordRewardVideoButtonClick, Watched = ReportDataManager.WrongWordRewardVideoComplete,
        },
        new(AdManager.REWARD_PiggyBank, RewardLocation.piggy_bank_ad, static ads => ads.PiggyBankRewardVideoConfig)
        {
            Title = "piggybank", Watched = ReportDataManager.PiggyBankRewardVideoComplete,
        },
        new(AdManager.REWARD_HalloweenLife, RewardLocation.halloween_buylife_ad, static ads => ads.HolidayLifeRewardVideoConfig)
        {
            Title = "holiday life", Level = HolidayLevel,
            Asked = ReportDataManager.HalloweenLifeRewardVideoButtonClick, Watched = ReportDataManager.HalloweenLifeRewardVideoComplete,
        },
        new(AdManager.REWARD_HalloweenGame, RewardLocation.halloween_game_ad, static ads => ads.HolidayGameRewardVideoConfig)
        {
            Title = "holiday game", Level = HolidayLevel,
            Asked = ReportDataManager.HalloweenGameRewardVideoButtonClick, Watched = ReportDataManager.HalloweenGameRewardVideoComplete,
        },
        // Who offers bees has rules of its own.
        new(AdManager.REWARD_Bee, RewardLocation.bee_ad, static _ => null) { Title = "bee", Asked = ReportDataManager.RewardVideoButtonClick },
    ];

    private readonly Func<UserConfigADs, BaseRewardVideoConfig?> row;

    private VideoPlace(string name, RewardLocation from, Func<UserConfigADs, BaseRewardVideoConfig?> row) => (Name, From, this.row) = (name, from, row);

    public string Name { get; }
    /// <summary>Under what its reward is counted.</summary>
    public RewardLocation From { get; }
    /// <summary>What the log calls it.</summary>
    public string Title { get; private init; } = "";
    /// <summary>How far the player is in the mode that it belongs to.</summary>
    public Func<int> Level { get; private init; } = static () => Data.LevelData.CurrentAbsUnlockLevel;

    // Reports: the player asks for a video there, and has watched it.
    public Action? Asked { get; private init; }
    public Action? Watched { get; private init; }

    /// <summary>Null where no videos are offered.</summary>
    public BaseRewardVideoConfig? Row => row(Data.BusinessData.ConfigData.ADsConfig);

    public static VideoPlace? Of(string name) => All.FirstOrDefault(place => place.Name == name);

    private static int ButterflyLevel() => Data.LevelData.ButterFlyTotalUnLockedLevel;
    private static int HolidayLevel() => Data.BigActivitysdata.localHalloweenData.playedLevel;
}

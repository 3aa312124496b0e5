namespace Quillet.Game;

/// <summary>The rules for videos and other ads in a segment. Places without a configuration offer no videos.</summary>
public sealed class UserConfigADs
{
    /// <summary>Allows no ads. Used until a configuration has been loaded.</summary>
    public static UserConfigADs None { get; } = new()
    {
        InterstitialBeginLevel = int.MaxValue, InterstitialShopOpenTimes = int.MaxValue, BannerBeginLevel = int.MaxValue,
        ButterflyInterstitialBeginLevel = int.MaxValue, ButterflyBannerBeginLevel = int.MaxValue,
        HolidayInterstitialBeginLevel = int.MaxValue, HolidayBannerBeginLevel = int.MaxValue,
    };

    // Places where videos are offered
    public ShopRewardVideoConfig? ShopRewardVideoConfig;
    public GamePlayRewardVideoConfig? GamePlayRewardVideoConfig;
    public LackCoinRewardVideoConfig? LackCoinRewardVideoConfig;
    public BonusWordRewardVideoConfig? BonusWordRewardVideoConfig;
    public SubworldRewardVideoConfig? SubworldRewardVideoConfig;
    public ButterFlyRewardVideoConfig? ButterFlyRewardVideoConfig;
    public ButterFlyGameRewardVideoConfig? ButterFlyGameRewardVideoConfig;
    public WrongWordRewardVideoConfig? WrongWordRewardVideoConfig;
    public PiggyBankRewardVideoConfig? PiggyBankRewardVideoConfig;
    public HalloweenLifeRewardVideoConfig? HolidayLifeRewardVideoConfig;
    public HalloweenGameRewardVideoConfig? HolidayGameRewardVideoConfig;

    /// <summary>The number of videos with rewards that can be watched per period.</summary>
    public int VideoMaxCount;

    /// <summary>The length of the period to which <see cref="VideoMaxCount"/> applies.</summary>
    public int VideoCycleHours;

    /// <summary>Replaces <see cref="VideoMaxCount"/> during a tournament.</summary>
    public int WeekendVideoTimes;

    // The first level with interstitials, or the number of visits to the shop after which they are shown earlier
    public int InterstitialBeginLevel;
    public int InterstitialShopOpenTimes;
    public int ButterflyInterstitialBeginLevel;
    public int HolidayInterstitialBeginLevel;

    /// <summary>Whether interstitials are also shown when a sale is about to open.</summary>
    public bool offerShowInterstitial;

    // The first level with a banner
    public int BannerBeginLevel;
    public int ButterflyBannerBeginLevel;
    public int HolidayBannerBeginLevel;

    // Sent by servers, but not used
    public int InterstitialCompleteWaitTime;
    public int InterstitialMaxCount;
    public int WeekendInsiteTimes;
    public int WeekendInsiteWaitTimes;
}

/// <summary>The rules for a place where videos are offered for a reward.</summary>
public class BaseRewardVideoConfig
{
    public bool IsShown;

    /// <summary>The first level with videos.</summary>
    public int BeginLevel;

    public int RewardCoin;

    /// <summary>Whether the reward is a hint instead of coins.</summary>
    public bool RewardHint;

    /// <summary>The pause between two videos in seconds.</summary>
    public int VideoWaitTime;
}

public sealed class ShopRewardVideoConfig : BaseRewardVideoConfig;
public sealed class BonusWordRewardVideoConfig : BaseRewardVideoConfig;
public sealed class SubworldRewardVideoConfig : BaseRewardVideoConfig;
public sealed class ButterFlyGameRewardVideoConfig : BaseRewardVideoConfig;
public sealed class PiggyBankRewardVideoConfig : BaseRewardVideoConfig;
public sealed class HalloweenGameRewardVideoConfig : BaseRewardVideoConfig;

/// <summary>The rules for the video that is offered in a level.</summary>
public sealed class GamePlayRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>The number of consecutive wrong words after which the video is offered immediately.</summary>
    public int WrongTimes;
}

/// <summary>
/// The rules for the video that is offered to players who have fewer than <see cref="LackCoins"/> coins and have closed sales
/// <see cref="CloseTimes"/> times.
/// </summary>
public sealed class LackCoinRewardVideoConfig : BaseRewardVideoConfig
{
    public int LackCoins;
    public int CloseTimes;
}

/// <summary>The rules for the video that brings a life.</summary>
public sealed class ButterFlyRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>
    /// The first video brings a life. Later ones shorten the wait for the next life by these minutes: "30,20,10" for the second, the third and all
    /// others.
    /// </summary>
    public string? RewardTime;
}

/// <inheritdoc cref="ButterFlyRewardVideoConfig"/>
public sealed class HalloweenLifeRewardVideoConfig : BaseRewardVideoConfig
{
    /// <inheritdoc cref="ButterFlyRewardVideoConfig.RewardTime"/>
    public string? RewardTime;
}

/// <summary>The rules for the video that is offered to players who have entered many wrong words.</summary>
public sealed class WrongWordRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>Players with more coins aren't offered the video, since they can buy hints.</summary>
    public int MinCoin;

    /// <summary>The number of wrong words after which the video is offered.</summary>
    public int FirstWrongTimes;

    /// <summary>The number of further wrong words after which it is offered again. 0 if it is offered only once.</summary>
    public int RepeatInterval;

    public int MaxShowTimesPerLevel;

    /// <summary>How often a player can refuse the video before it isn't offered any more in the same period.</summary>
    public int CloseTimes;
}

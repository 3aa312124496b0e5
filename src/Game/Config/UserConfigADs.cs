namespace Quillet.Game;

/// <summary>The rules for showing ads. If a place in the game has no rules here, it offers no rewarded videos.</summary>
public sealed class UserConfigADs
{
    /// <summary>Allows no ads. Used until a configuration has been loaded.</summary>
    public static UserConfigADs None { get; } = new()
    {
        InterstitialBeginLevel = int.MaxValue, InterstitialShopOpenTimes = int.MaxValue, BannerBeginLevel = int.MaxValue,
        ButterflyInterstitialBeginLevel = int.MaxValue, ButterflyBannerBeginLevel = int.MaxValue,
        HolidayInterstitialBeginLevel = int.MaxValue, HolidayBannerBeginLevel = int.MaxValue,
    };

    // The rules for each place in the game that offers a rewarded video.
    public BaseRewardVideoConfig? ShopRewardVideoConfig;
    public GamePlayRewardVideoConfig? GamePlayRewardVideoConfig;
    public LackCoinRewardVideoConfig? LackCoinRewardVideoConfig;
    public BaseRewardVideoConfig? BonusWordRewardVideoConfig;
    public BaseRewardVideoConfig? SubworldRewardVideoConfig;
    public ButterFlyRewardVideoConfig? ButterFlyRewardVideoConfig;
    public BaseRewardVideoConfig? ButterFlyGameRewardVideoConfig;
    public WrongWordRewardVideoConfig? WrongWordRewardVideoConfig;
    public BaseRewardVideoConfig? PiggyBankRewardVideoConfig;
    public HalloweenLifeRewardVideoConfig? HolidayLifeRewardVideoConfig;
    public BaseRewardVideoConfig? HolidayGameRewardVideoConfig;

    /// <summary>How many rewarded videos the player can watch in a period of <see cref="VideoCycleHours"/>.</summary>
    public int VideoMaxCount;

    /// <summary>After this many hours, the player can watch <see cref="VideoMaxCount"/> videos again.</summary>
    public int VideoCycleHours;

    /// <summary>Replaces <see cref="VideoMaxCount"/> while a tournament is running.</summary>
    public int WeekendVideoTimes;

    // Interstitial ads begin at this level, or earlier if the player has opened the shop often enough.
    public int InterstitialBeginLevel;
    public int InterstitialShopOpenTimes;
    public int ButterflyInterstitialBeginLevel;
    public int HolidayInterstitialBeginLevel;

    /// <summary>Whether an interstitial ad is also shown before a sale opens.</summary>
    public bool offerShowInterstitial;

    // The first level with a banner ad, for each mode of the game.
    public int BannerBeginLevel;
    public int ButterflyBannerBeginLevel;

    /// <summary>
    /// Like <see cref="HolidayInterstitialBeginLevel"/>, this is compared with the wins in the current round of the Halloween event, at most 5, so the higher
    /// numbers that ship with the game mean that the event shows no such ads.
    /// </summary>
    public int HolidayBannerBeginLevel;

    // Servers send these values, but the game doesn't use them. Only the debug console shows InterstitialMaxCount.
    public int InterstitialCompleteWaitTime;
    public int InterstitialMaxCount;
    public int WeekendInsiteTimes;
    public int WeekendInsiteWaitTimes;
}

/// <summary>The rules for one place in the game where the player can watch a video for a reward.</summary>
public class BaseRewardVideoConfig
{
    public bool IsShown;

    /// <summary>The first level in which videos are offered.</summary>
    public int BeginLevel;

    public int RewardCoin;

    /// <summary>Whether the reward is a hint instead of coins.</summary>
    public bool RewardHint;

    /// <summary>The shortest time between two videos, in seconds.</summary>
    public int VideoWaitTime;
}

/// <summary>The rules for the rewarded video that is offered during a level.</summary>
public sealed class GamePlayRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>After this many wrong words in a row, the video is offered immediately.</summary>
    public int WrongTimes;
}

/// <summary>
/// The rules for the rewarded video for players with few coins. They must have fewer than <see cref="LackCoins"/> coins, and have closed
/// <see cref="CloseTimes"/> sales.
/// </summary>
public sealed class LackCoinRewardVideoConfig : BaseRewardVideoConfig
{
    public int LackCoins;
    public int CloseTimes;
}

/// <summary>The rules for the video that gives the player a life.</summary>
public sealed class ButterFlyRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>
    /// By how many minutes each video shortens the wait for the next life, such as "30,20,10". The first video isn't included, because it gives a life at once.
    /// The last number applies to all later videos.
    /// </summary>
    public string? RewardTime;
}

/// <summary>The rules for the video that gives the player a life for the Halloween levels.</summary>
public sealed class HalloweenLifeRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>By how many minutes each further video shortens the wait for the next life, such as "30,20,10".</summary>
    public string? RewardTime;
}

/// <summary>The rules for the video that is offered to players who have entered many wrong words.</summary>
public sealed class WrongWordRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>Players with more coins than this aren't offered the video, because they can buy hints.</summary>
    public int MinCoin;

    /// <summary>The number of wrong words after which the video is offered.</summary>
    public int FirstWrongTimes;

    /// <summary>After this many further wrong words, the video is offered again. 0 means that it is offered only once.</summary>
    public int RepeatInterval;

    public int MaxShowTimesPerLevel;

    /// <summary>How often the player can decline the video before it is no longer offered in the same period.</summary>
    public int CloseTimes;
}

namespace Quillet.Game;

/// <summary>The rules of videos and ads for players of one segment. A place without a row has no videos.</summary>
public sealed class UserConfigADs
{
    /// <summary>No videos and no ads, while nothing is configured.</summary>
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

    /// <summary>So many rewarded videos can be watched in so many hours.</summary>
    public int VideoMaxCount;
    public int VideoCycleHours;
    /// <summary>While a tournament runs.</summary>
    public int WeekendVideoTimes;

    // From which level on there are full-screen ads between levels, or else after so many visits to the shop
    public int InterstitialBeginLevel;
    public int InterstitialShopOpenTimes;
    public int ButterflyInterstitialBeginLevel;
    public int HolidayInterstitialBeginLevel;
    /// <summary>Whether they come also while a sale is due.</summary>
    public bool offerShowInterstitial;

    // From which level on there is a banner
    public int BannerBeginLevel;
    public int ButterflyBannerBeginLevel;
    public int HolidayBannerBeginLevel;

    // Servers send these too; nothing asks for them.
    public int InterstitialCompleteWaitTime;
    public int InterstitialMaxCount;
    public int WeekendInsiteTimes;
    public int WeekendInsiteWaitTimes;
}

/// <summary>A place where videos are offered for a reward.</summary>
public class BaseRewardVideoConfig
{
    public bool IsShown;
    /// <summary>From this level on.</summary>
    public int BeginLevel;
    public int RewardCoin;
    /// <summary>A hint in place of the coins.</summary>
    public bool RewardHint;
    /// <summary>Seconds from one video to the next.</summary>
    public int VideoWaitTime;
}

public sealed class ShopRewardVideoConfig : BaseRewardVideoConfig;
public sealed class BonusWordRewardVideoConfig : BaseRewardVideoConfig;
public sealed class SubworldRewardVideoConfig : BaseRewardVideoConfig;
public sealed class ButterFlyGameRewardVideoConfig : BaseRewardVideoConfig;
public sealed class PiggyBankRewardVideoConfig : BaseRewardVideoConfig;
public sealed class HalloweenGameRewardVideoConfig : BaseRewardVideoConfig;

/// <summary>The video that is offered within a level.</summary>
public sealed class GamePlayRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>After so many wrong words in a row it is offered at once.</summary>
    public int WrongTimes;
}

/// <summary>For whoever has fewer coins than that and has closed a sale so many times.</summary>
public sealed class LackCoinRewardVideoConfig : BaseRewardVideoConfig
{
    public int LackCoins;
    public int CloseTimes;
}

/// <summary>A life. The first video brings one; then the wait gets shorter by so many minutes: "30,20,10" for the second, the third and all others.</summary>
public sealed class ButterFlyRewardVideoConfig : BaseRewardVideoConfig
{
    public string? RewardTime;
}

/// <inheritdoc cref="ButterFlyRewardVideoConfig"/>
public sealed class HalloweenLifeRewardVideoConfig : BaseRewardVideoConfig
{
    public string? RewardTime;
}

/// <summary>Help for whoever finds nothing.</summary>
public sealed class WrongWordRewardVideoConfig : BaseRewardVideoConfig
{
    /// <summary>Players with more coins help themselves.</summary>
    public int MinCoin;
    /// <summary>After so many wrong words, and then again after so many more; 0 for never again.</summary>
    public int FirstWrongTimes;
    public int RepeatInterval;
    public int MaxShowTimesPerLevel;
    /// <summary>Who has refused so many times in a period isn't asked again.</summary>
    public int CloseTimes;
}

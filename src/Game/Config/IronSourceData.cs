namespace Quillet.Game;

/// <summary>The JSON object that contains the server's main configuration.</summary>
public sealed class IronSourceEntity
{
    public IronSourceData? data;
}

/// <summary>
/// The server's main configuration: switches and numbers for many features. A value that is missing in the response keeps its default.
/// </summary>
public sealed class IronSourceData
{
    private const int DefaultLoginCoins = 50;

    /// <summary>The segments for paying players. A segment contains the players who have spent an amount in its range, in dollars.</summary>
    public string BusinessTags = "pay_low:0,15;pay_mid:15,40;pay_high:40,99999;";

    // A player who hasn't paid changes from one segment to another when one of these conditions is met.
    public string CampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";
    public string HighiapToCampaign = "level:150;installDays:7;openShopTimes:40;";
    public string SuperhighiapToCampaign = "level:610;installDays:30;openShopTimes:150;";
    public string LowcampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";

    // Ids or names of advertising campaigns. Players from these campaigns start in the segment that the field's name ends with.
    public string AppsflyerGroupIdsInHighIap = "";
    public string AppsflyerGroupIdsInSuperHighIap = "-10,-20";
    public string AppsflyerGroupIdsInLowCampaign = "-10,-20";

    /// <summary>During this period, offers that the player has already bought become available again.</summary>
    public OfferRefreshPeriod? ShopData = new();

    public FriendGiftData? FileInit = new();
    public FacebookScoreData? facebookScoreData = new();
    public EmailCodeConfig? EmailCode = new();

    /// <summary>The rewards of the weekly ranking, as "kind:amount". <see cref="RankRewards.All"/> shows which places get them.</summary>
    public string RankRewardCoins = "3:10|3:7|3:5|3:3|3:2|3:1|1:2|6:1";

    /// <summary>
    /// The ids of the event quests. The player has several of these quests at the same time, each from its own queue. "|" separates the queues.
    /// </summary>
    public string ItemQueue = "123,125,124|124,123,125|125,124,123";

    /// <summary>Whether event quests, ordinary quests and daily quests are available.</summary>
    public bool EventShow = true, QuestShow = true, DailyQuestShow = true;

    /// <summary>"true" if the settings page opens the help, "false" if it opens an e-mail.</summary>
    public string IsShowFaq = "false";

    /// <summary>How often the title screen invites the player to sign in. If empty, it never does.</summary>
    public string FacebookPanelPopTimes = "0";

    /// <summary>The number of coins for signing in for the first time. If the server sends 0 or less, the default applies.</summary>
    public int FacebookLoginCoin { get => field < 1 ? DefaultLoginCoins : field; set; } = DefaultLoginCoins;

    /// <summary>The share of new players for whom detailed reports are sent, from 0 to 1.</summary>
    public float ReportProbability = 0.3f;
}

/// <summary>A period in which offers that the player has already bought become available once more.</summary>
public sealed class OfferRefreshPeriod
{
    public string? RefreshStartTime;
    public string? RefreshEndTime;
}

public sealed class FriendGiftData
{
    /// <summary>The number of coins in a gift from a friend.</summary>
    public string FaceBookSendCoin = "5";
}

/// <summary>The rewards for inviting friends: the player gets the first number of coins for the first number of friends, and so on.</summary>
public sealed class FacebookScoreData
{
    public string InviteFriendReward = "25,50,80,100,250";
    public string InviteFriendCount = "5,10,20,40,80";
}

/// <summary>The levels in which the player is asked for an e-mail address, and the reward in coins.</summary>
public sealed class EmailCodeConfig
{
    /// <summary>The reward in coins if the server has sent none, or if <see cref="Enable"/> is false.</summary>
    private const int FallbackCoins = 50;

    public bool Enable = true;
    public string Levels = "15,25";
    public int RewardCoins { get => !Enable || field == 0 ? FallbackCoins : field; set; } = 1000;
}

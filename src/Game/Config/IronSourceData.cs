namespace Quillet.Game;

/// <summary>The file or response that contains the server's main configuration.</summary>
public sealed class IronSourceEntity
{
    public IronSourceData? data;
}

/// <summary>
/// The server's main configuration, with switches and numbers for many features. Values that a response doesn't contain keep the defaults below.
/// </summary>
public sealed class IronSourceData
{
    private const int DefaultLoginCoins = 50;

    /// <summary>The segments of players who have paid. Each contains those who have spent an amount in its range, in dollars.</summary>
    public string BusinessTags = "pay_low:0,15;pay_mid:15,40;pay_high:40,99999;";

    // The conditions under which a player who hasn't paid changes from one segment to another. Meeting one of them is enough.
    public string CampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";
    public string HighiapToCampaign = "level:150;installDays:7;openShopTimes:40;";
    public string SuperhighiapToCampaign = "level:610;installDays:30;openShopTimes:150;";
    public string LowcampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";

    // The ids or names of the advertising campaigns whose players belong to a certain segment from the start
    public string AppsflyerGroupIdsInHighIap = "";
    public string AppsflyerGroupIdsInSuperHighIap = "-10,-20";
    public string AppsflyerGroupIdsInLowCampaign = "-10,-20";

    /// <summary>The period in which offers that were bought become available again.</summary>
    public ShopData? ShopData = new();

    public UpLevelData? FileInit = new();
    public FacebookScoreData? facebookScoreData = new();
    public EmailCodeConfig? EmailCode = new();

    /// <summary>The rewards for the places of the weekly ranking, as "kind:amount". See <see cref="RankData.Rewards"/> for the places.</summary>
    public string RankRewardCoins = "3:10|3:7|3:5|3:3|3:2|3:1|1:2|6:1";

    /// <summary>The ids of the event quests, in one queue for each slot.</summary>
    public string ItemQueue = "123,125,124|124,123,125|125,124,123";

    /// <summary>Whether each kind of quest is available.</summary>
    public bool EventShow = true, QuestShow = true, DailyQuestShow = true;

    /// <summary>"true" if the settings open the help, "false" if they open an e-mail.</summary>
    public string IsShowFaq = "false";

    /// <summary>How often the title invites the player to sign in. Never if empty.</summary>
    public string FacebookPanelPopTimes = "0";

    /// <summary>The coins for signing in for the first time. If the server sends 0 or less, the default applies.</summary>
    public int FacebookLoginCoin { get => field < 1 ? DefaultLoginCoins : field; set; } = DefaultLoginCoins;

    /// <summary>The share of new players who send detailed reports.</summary>
    public float ReportProbability = 0.3f;
}

/// <summary>The period in which offers that were bought become available again, once.</summary>
public sealed class ShopData
{
    public string? RefreshStartTime;
    public string? RefreshEndTime;
}

public sealed class UpLevelData
{
    /// <summary>The coins in a friend's gift.</summary>
    public string FaceBookSendCoin = "5";
}

/// <summary>The rewards in coins for having invited certain numbers of friends.</summary>
public sealed class FacebookScoreData
{
    public string InviteFriendReward = "25,50,80,100,250";
    public string InviteFriendCount = "5,10,20,40,80";
}

/// <summary>The levels after which players are asked for their e-mail address, and the coins for that.</summary>
public sealed class EmailCodeConfig
{
    /// <summary>The reward if the server has turned this off, or has sent no reward.</summary>
    private const int FallbackCoins = 50;

    public bool Enable = true;
    public string Levels = "15,25";
    public int RewardCoins { get => !Enable || field == 0 ? FallbackCoins : field; set; } = 1000;
}

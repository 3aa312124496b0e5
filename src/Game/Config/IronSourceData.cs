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
    // Segments of players who have paid, by the range of dollars spent
    public string BusinessTags = "pay_low:0,15;pay_mid:15,40;pay_high:40,99999;";
    // Conditions for a change between the other segments, of which one is enough
    public string CampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";
    public string HighiapToCampaign = "level:150;installDays:7;openShopTimes:40;";
    public string SuperhighiapToCampaign = "level:610;installDays:30;openShopTimes:150;";
    public string LowcampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";
    // Campaigns whose players belong to a certain segment from the start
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

    /// <summary>The coins for signing in for the first time.</summary>
    public int FacebookLoginCoin { get => field < 1 ? 50 : field; set; } = 50;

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
    public bool Enable = true;
    public string Levels = "15,25";
    public int RewardCoins { get => !Enable || field == 0 ? 50 : field; set; } = 1000;
}

namespace Quillet.Game;

/// <summary>The server's main configuration as it is sent, and as it ships.</summary>
public sealed class IronSourceEntity
{
    public IronSourceData? data;
}

/// <summary>
/// The server's main configuration: switches and numbers that features ask for whenever they need them. What an answer leaves out
/// keeps its value here.
/// </summary>
public sealed class IronSourceData
{
    // Segments: those of players who paid, by the dollars spent; and when others change theirs, one condition being enough.
    public string BusinessTags = "pay_low:0,15;pay_mid:15,40;pay_high:40,99999;";
    public string CampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";
    public string HighiapToCampaign = "level:150;installDays:7;openShopTimes:40;";
    public string SuperhighiapToCampaign = "level:610;installDays:30;openShopTimes:150;";
    public string LowcampaignToFreeCondition = "level:70;installDays:3;openShopTimes:20;";
    // Campaigns whose players belong to a segment from the start
    public string AppsflyerGroupIdsInHighIap = "";
    public string AppsflyerGroupIdsInSuperHighIap = "-10,-20";
    public string AppsflyerGroupIdsInLowCampaign = "-10,-20";

    /// <summary>When packs that are sold once can be bought again.</summary>
    public ShopData? ShopData = new();
    public UpLevelData? FileInit = new();
    public FacebookScoreData? facebookScoreData = new();
    public EmailCodeConfig? EmailCode = new();

    /// <summary>A kind and an amount for each range of ranks, the first ones first.</summary>
    public string RankRewardCoins = "3:10|3:7|3:5|3:3|3:2|3:1|1:2|6:1";
    /// <summary>The event quests by id: a queue for each slot.</summary>
    public string ItemQueue = "123,125,124|124,123,125|125,124,123";
    /// <summary>Which kinds of quests there are.</summary>
    public bool EventShow = true, QuestShow = true, DailyQuestShow = true;

    /// <summary>"true" where the settings lead to the help, "false" where to a mail.</summary>
    public string IsShowFaq = "false";
    /// <summary>How often the title offers to log in; never if empty.</summary>
    public string FacebookPanelPopTimes = "0";
    /// <summary>What the first login is worth.</summary>
    public int FacebookLoginCoin { get => field < 1 ? 50 : field; set; } = 50;
    /// <summary>The share of new players whose reports go into detail.</summary>
    public float ReportProbability = 0.3f;
}

/// <summary>Between these dates, once.</summary>
public sealed class ShopData
{
    public string? RefreshStartTime;
    public string? RefreshEndTime;
}

public sealed class UpLevelData
{
    /// <summary>What a friend's gift is worth.</summary>
    public string FaceBookSendCoin = "5";
}

/// <summary>What it is worth to have invited so many friends.</summary>
public sealed class FacebookScoreData
{
    public string InviteFriendReward = "25,50,80,100,250";
    public string InviteFriendCount = "5,10,20,40,80";
}

/// <summary>On which levels players are asked for their address, and what it is worth.</summary>
public sealed class EmailCodeConfig
{
    public bool Enable = true;
    public string Levels = "15,25";
    public int RewardCoins { get => !Enable || field == 0 ? 50 : field; set; } = 1000;
}

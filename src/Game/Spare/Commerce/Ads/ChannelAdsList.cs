namespace Quillet.Game;

/// <summary>The configuration of ads by the player's campaign. It was replaced by the configuration of the player's segment.</summary>
public sealed class ChannelAdsList
{
    public string IapCampaign = "", DefaultCampaign = "", NonOrganicName = "", OrganicName = "", OrganicGroupArray = "";
    public List<ChannelAdsData> listChannelAdsData = [];

    /// <summary>Returns the first configuration whose key is part of the campaign's name, or the default one.</summary>
    public ChannelAdsData? FindByCampaign(string campaign) => FindByKey(campaign) ?? FindDefault();

    public ChannelAdsData? FindDefault() => FindByKey(DefaultCampaign);
    public ChannelAdsData? FindById(int id) => listChannelAdsData.Find(data => int.TryParse(data.id, out var number) && number == id);
    public List<string> GetChannelKeys() => listChannelAdsData.ConvertAll(static data => data.channelKey);

    /// <summary>Returns the first configuration whose key is part of the campaign's name, or null.</summary>
    private ChannelAdsData? FindByKey(string campaign) =>
        listChannelAdsData.Find(data => campaign.Contains(data.channelKey, StringComparison.OrdinalIgnoreCase));
}

public sealed class ChannelAdsData
{
    public string id = "", channelKey = "", BannerBeginLevel = "", GameVideoOpenOrClose = "";
    public ChannelInterstitialData interstitialData = new();
    public ChannelRewardVideoData rewardVideoData = new();
}

public sealed class ChannelInterstitialData
{
    public string ShopOpenTimes = "", BeginLevel = "", ShowTimes = "", CompelteWaitTime = "";
}

public sealed class ChannelRewardVideoData
{
    public string BeginLevel = "", GameVideoBeginLevel = "", CycleHours = "", MaxCounts = "";
    public string GameRewardVideoWaitTime = "", WinRewardVideoWaitTime = "", ExtraRewardVideoWaitTime = "", ShopRewardVideoWaitTime = "";
}

/// <summary>The former configuration of rewarded videos for all players, before there were segments.</summary>
public sealed class RewardVideoData
{
    public string MinSubWorld { get; set; } = "1";
    public string MaxSubWorld { get; set; } = "10000";
    public string GameRewardVideoWaitTime { get; set; } = "120";
    public string GameVideoShowTimes { get; set; } = "10";
    public string ShopRewardVideoWaitTime { get; set; } = "120";
    public string ShopVideoShowTimes { get; set; } = "10";
    public string WinRewardVideoWaitTime { get; set; } = "120";
    public string WinVideoShowTimes { get; set; } = "10";
    public string ExtraRewardVideoWaitTime { get; set; } = "120";
    public string ExtraVideoShowTimes { get; set; } = "10";
}

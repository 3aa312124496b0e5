namespace Quillet.Tests;

/// <summary>Who belongs to which segment of players.</summary>
public class SegmentTests : DataTest
{
    public SegmentTests()
    {
        GameData.BusinessData.ConfigData.SetUserConfigData(new UserConfig());
        GameData.SourceData = new IronSourceData { AppsflyerGroupIdsInHighIap = "77,autumn" };
        GameData.ProcessData.PlayerHasTag = true;
    }

    [Theory]
    // A payment decides, whatever else is known.
    [InlineData("campaign", 14.99f, "", true, 1, "pay_low")]
    [InlineData("campaign", 15, "", true, 1, "pay_mid")]
    [InlineData("user_free", 40, "", false, 90, "pay_high")]
    [InlineData("pay_low", 99999, "", false, 1, "pay_low")]
    // Nothing is known of where the player came from.
    [InlineData("campaign", 0, null, true, 70, "campaign")]
    [InlineData("lowcampaign", 0, null, true, 1, "lowcampaign")]
    [InlineData("user_free", 0, null, true, 1, "user_free")]
    // The name of the campaign speaks, once.
    [InlineData("campaign", 0, "My_SuperHighIap_1", true, 1, "superhighiap")]
    [InlineData("campaign", 0, "lowcampaign", true, 1, "lowcampaign")]
    [InlineData("campaign", 0, "Facebook", true, 1, "campaign")]
    [InlineData("user_free", 0, "superhighiap", false, 1, "user_free")]
    // Who plays long without paying
    [InlineData("campaign", 0, "campaign", true, 70, "user_free")]
    [InlineData("campaign", 0, "campaign", true, 69, "campaign")]
    [InlineData("campaign", 0, "campaign", false, 70, "campaign")]
    // The list of campaigns
    [InlineData("campaign", 0, "autumn", true, 1, "campaign")]
    public void IsFound(string before, float spent, string? channel, bool online, int level, string after)
    {
        GameData.BusinessData.PlayerTag = before;
        if (spent > 0) Buy(spent);
        if (channel is not null) GameData.AdData.ChannelConversion = channel;
        GameData.ProcessData.GetMainConfig = online;
        Reach(level);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal(after, GameData.BusinessData.PlayerTag);
        RestartWithManagers();
        Assert.Equal(after, GameData.BusinessData.PlayerTag);
    }

    [Fact]
    public void FollowsThePlayersProgress()
    {
        GameData.AdData.ChannelConversion = "highiap";
        GameData.ProcessData.GetMainConfig = true;
        var changes = 0;
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, () => changes++);
        foreach (var (level, tag) in new[] { (1, "highiap"), (149, "highiap"), (150, "campaign"), (150, "user_free"), (150, "user_free") })
        {
            Reach(level);
            GameData.BusinessData.TaggingPlayer();
            Assert.Equal(tag, GameData.BusinessData.PlayerTag);
        }
        Assert.Equal(3, changes);
    }

    [Fact]
    public void AListCanNameTheCampaign()
    {
        GameData.ProcessData.GetMainConfig = true;
        (GameData.AdData.ChannelGroupId, GameData.AdData.ChannelConversion) = ("77", "nothing");
        UPlayerPrefs.SetBool(PrefKeys.PlayerTaggingTagByAppsflyer, true);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal("highiap", GameData.BusinessData.PlayerTag);
    }

    [Fact]
    public void WaitsForItsConfiguration()
    {
        GameData.SourceData = null;
        Buy(20);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal("campaign", GameData.BusinessData.PlayerTag);
    }

    [Fact]
    public void BringsItsOwnActivitiesAtOnce()
    {
        GameData.ProcessData.ActivityData = new() { activitys = { ["a"] = new() { Tags = "pay_mid", StartLevel = 1, EndVersionCode = int.MaxValue } } };
        Buy(20);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal(["a"], GameData.CurrentActivityData.ActivityData.activitys.Keys);
    }

    private static void Buy(float price)
    {
        GameData.ShopData.ServerProductList["pack"] = new() { id = "pack", productDollarPrice = FormattableString.Invariant($"{price}") };
        GameData.ShopData.PurchaserSucceed("pack");
    }

    private static void Reach(int level)
    {
        var rest = level - 1;
        var subWorld = 0;
        for (var levels = Const.NUM_FIRSTLEVEL; rest >= levels; levels = Const.NUM_LEVEL) (rest, subWorld) = (rest - levels, subWorld + 1);
        (GameData.LevelData.UnlockedWorld, GameData.LevelData.UnlockedSubWorld, GameData.LevelData.UnlockedLevel) =
            (subWorld / Const.NUM_SUBWORLD, subWorld % Const.NUM_SUBWORLD, rest);
        Assert.Equal(level, GameData.LevelData.CurrentAbsUnlockLevel);
    }
}

namespace Quillet.Tests;

/// <summary>Who belongs to which segment of players.</summary>
public class SegmentTests : DataTest
{
    public SegmentTests()
    {
        Game.BusinessData.ConfigData.SetUserConfigData(new UserConfig());
        Game.SourceData = new IronSourceData { AppsflyerGroupIdsInHighIap = "77,autumn" };
        Game.ProcessData.PlayerHasTag = true;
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
        Game.BusinessData.PlayerTag = before;
        if (spent > 0) Buy(spent);
        if (channel is not null) Game.AdData.ChannelConversion = channel;
        Game.ProcessData.GetMainConfig = online;
        Reach(level);
        Game.BusinessData.TaggingPlayer();
        Assert.Equal(after, Game.BusinessData.PlayerTag);
        StartAgain();
        Assert.Equal(after, Game.BusinessData.PlayerTag);
    }

    [Fact]
    public void FollowsThePlayersProgress()
    {
        Game.AdData.ChannelConversion = "highiap";
        Game.ProcessData.GetMainConfig = true;
        var changes = 0;
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, () => changes++);
        foreach (var (level, tag) in new[] { (1, "highiap"), (149, "highiap"), (150, "campaign"), (150, "user_free"), (150, "user_free") })
        {
            Reach(level);
            Game.BusinessData.TaggingPlayer();
            Assert.Equal(tag, Game.BusinessData.PlayerTag);
        }
        Assert.Equal(3, changes);
    }

    [Fact]
    public void AListCanNameTheCampaign()
    {
        Game.ProcessData.GetMainConfig = true;
        (Game.AdData.ChannelGroupId, Game.AdData.ChannelConversion) = ("77", "nothing");
        UPlayerPrefs.SetBool(PrefKeys.PlayerTaggingTagByAppsflyer, true);
        Game.BusinessData.TaggingPlayer();
        Assert.Equal("highiap", Game.BusinessData.PlayerTag);
    }

    [Fact]
    public void WaitsForItsConfiguration()
    {
        Game.SourceData = null;
        Buy(20);
        Game.BusinessData.TaggingPlayer();
        Assert.Equal("campaign", Game.BusinessData.PlayerTag);
    }

    [Fact]
    public void BringsItsOwnActivitiesAtOnce()
    {
        Game.ProcessData.ActivityData = new() { activitys = { ["a"] = new() { Tags = "pay_mid", StartLevel = 1, EndVersionCode = int.MaxValue } } };
        Buy(20);
        Game.BusinessData.TaggingPlayer();
        Assert.Equal(["a"], Game.CurrentActivityData.ActivityData.activitys.Keys);
    }

    private static void Buy(float price)
    {
        Game.ShopData.ServerProductList["pack"] = new() { id = "pack", productDollarPrice = FormattableString.Invariant($"{price}") };
        Game.ShopData.PurchaserSucceed("pack");
    }

    private static void Reach(int level)
    {
        var rest = level - 1;
        var subWorld = 0;
        for (var levels = Const.NUM_FIRSTLEVEL; rest >= levels; levels = Const.NUM_LEVEL) (rest, subWorld) = (rest - levels, subWorld + 1);
        (Game.LevelData.UnlockedWorld, Game.LevelData.UnlockedSubWorld, Game.LevelData.UnlockedLevel) =
            (subWorld / Const.NUM_SUBWORLD, subWorld % Const.NUM_SUBWORLD, rest);
        Assert.Equal(level, Game.LevelData.CurrentAbsUnlockLevel);
    }
}

namespace Quillet.Tests;

/// <summary>Assignment of players to segments, which have different configurations.</summary>
public class SegmentTests : DataTest
{
    public SegmentTests()
    {
        GameData.BusinessData.ConfigData.SetUserConfigData(new UserConfig());
        GameData.SourceData = new IronSourceData { AppsflyerGroupIdsInHighIap = "77,autumn" };
        GameData.ProcessData.PlayerHasTag = true;
    }

    [Theory]
    // Payments decide before anything else.
    [InlineData("campaign", 14.99f, "", true, 1, "pay_low")]
    [InlineData("campaign", 15, "", true, 1, "pay_mid")]
    [InlineData("user_free", 40, "", false, 90, "pay_high")]
    [InlineData("pay_low", 99999, "", false, 1, "pay_low")]
    // The campaign that brought the player isn't known.
    [InlineData("campaign", 0, null, true, 70, "campaign")]
    [InlineData("lowcampaign", 0, null, true, 1, "lowcampaign")]
    [InlineData("user_free", 0, null, true, 1, "user_free")]
    // The name of the campaign decides, but only once.
    [InlineData("campaign", 0, "My_SuperHighIap_1", true, 1, "superhighiap")]
    [InlineData("campaign", 0, "lowcampaign", true, 1, "lowcampaign")]
    [InlineData("campaign", 0, "Facebook", true, 1, "campaign")]
    [InlineData("user_free", 0, "superhighiap", false, 1, "user_free")]
    // Players who have reached level 70 without paying.
    [InlineData("campaign", 0, "campaign", true, 70, "user_free")]
    [InlineData("campaign", 0, "campaign", true, 69, "campaign")]
    [InlineData("campaign", 0, "campaign", false, 70, "campaign")]
    // A campaign from the list in the configuration.
    [InlineData("campaign", 0, "autumn", true, 1, "campaign")]
    public void SegmentFollowsFromPaymentsCampaignAndLevel(string before, float spent, string? campaign, bool isOnline, int level, string after)
    {
        GameData.BusinessData.PlayerTag = before;
        if (spent > 0) Buy(spent);
        if (campaign is not null) GameData.AdData.ChannelConversion = campaign;
        GameData.ProcessData.GetMainConfig = isOnline;
        UnlockLevel(level);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal(after, GameData.BusinessData.PlayerTag);
        RestartWithManagers();
        Assert.Equal(after, GameData.BusinessData.PlayerTag);
    }

    [Fact]
    public void SegmentChangesWithThePlayersProgress()
    {
        GameData.AdData.ChannelConversion = "highiap";
        GameData.ProcessData.GetMainConfig = true;
        var changes = 0;
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, () => changes++);
        foreach (var (level, tag) in new[] { (1, "highiap"), (149, "highiap"), (150, "campaign"), (150, "user_free"), (150, "user_free") })
        {
            UnlockLevel(level);
            GameData.BusinessData.TaggingPlayer();
            Assert.Equal(tag, GameData.BusinessData.PlayerTag);
        }
        Assert.Equal(3, changes);
    }

    [Fact]
    public void SegmentCanFollowFromAListOfCampaigns()
    {
        GameData.ProcessData.GetMainConfig = true;
        GameData.AdData.ChannelGroupId = "77";
        GameData.AdData.ChannelConversion = "nothing";
        UPlayerPrefs.SetBool(PrefKeys.PlayerTaggingTagByAppsflyer, true);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal("highiap", GameData.BusinessData.PlayerTag);
    }

    [Fact]
    public void SegmentIsNotChangedWithoutTheConfiguration()
    {
        GameData.SourceData = null;
        Buy(20);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal("campaign", GameData.BusinessData.PlayerTag);
    }

    [Fact]
    public void NewSegmentLoadsItsActivitiesAtOnce()
    {
        GameData.ProcessData.ActivityData = new() { Activities = { ["a"] = new() { Tags = "pay_mid", StartLevel = 1, EndVersionCode = int.MaxValue } } };
        Buy(20);
        GameData.BusinessData.TaggingPlayer();
        Assert.Equal(["a"], GameData.CurrentActivityData.ActivityData.Activities.Keys);
    }

    private static void Buy(float price)
    {
        GameData.ShopData.ServerProductList["pack"] = new() { id = "pack", productDollarPrice = FormattableString.Invariant($"{price}") };
        GameData.ShopData.PurchaserSucceed("pack");
    }

    private static void UnlockLevel(int level)
    {
        var levelInSubWorld = level - 1;
        var subWorld = 0;
        for (var levels = Const.NUM_FIRSTLEVEL; levelInSubWorld >= levels; levels = Const.NUM_LEVEL)
        {
            levelInSubWorld -= levels;
            subWorld++;
        }
        (GameData.LevelData.UnlockedWorld, GameData.LevelData.UnlockedSubWorld, GameData.LevelData.UnlockedLevel) =
            (subWorld / Const.NUM_SUBWORLD, subWorld % Const.NUM_SUBWORLD, levelInSubWorld);
        Assert.Equal(level, GameData.LevelData.CurrentAbsUnlockLevel);
    }
}

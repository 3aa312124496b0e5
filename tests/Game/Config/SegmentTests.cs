/*
 * Checks which segment TaggingPlayer gives a player, based on payments, the campaign that brought
 * the player, the unlocked level and whether the configuration has arrived. The constructor
 * prepares the same state for each case, the helpers Buy and UnlockLevel bring about payments and
 * progress, and the tests then call TaggingPlayer and read PlayerTag. These inputs have to be in
 * place before the call, since the tag is worked out from them at that moment.
 */
namespace Quillet.Tests;

/// <summary>Assignment of players to segments, which have different configurations.</summary>
public class SegmentTests : DataTest
{
    /// <summary>
    /// The list of campaigns holds 77 and autumn. In SegmentCanFollowFromAListOfCampaigns the group
    /// 77 leads to highiap after a preference is set, while the case with autumn below leaves the
    /// preference alone and stays at campaign.
    /// </summary>
    public SegmentTests()
    {
        Player.BusinessData.ConfigData.SetUserConfigData(new UserConfig());
        Player.SourceData = new IronSourceData { AppsflyerGroupIdsInHighIap = "77,autumn" };
        Player.ProcessData.PlayerHasTag = true;
    }

    /// <summary>
    /// The cases sit at the limits: 14.99 gives pay_low and 15 gives pay_mid, while level 69
    /// changes nothing and level 70 gives user_free, provided the configuration is there.
    /// </summary>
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
        Player.BusinessData.PlayerTag = before;
        if (spent > 0) Buy(spent);
        // Null leaves the campaign unset, which is a different case from an empty name.
        if (campaign is not null) Player.AdData.ChannelConversion = campaign;
        Player.ProcessData.GetMainConfig = isOnline;
        UnlockLevel(level);
        Player.BusinessData.TaggingPlayer();
        Assert.Equal(after, Player.BusinessData.PlayerTag);
        // The tag has to survive a restart, so it is read again from what was stored.
        RestartWithManagers();
        Assert.Equal(after, Player.BusinessData.PlayerTag);
    }

    [Fact]
    public void SegmentChangesWithThePlayersProgress()
    {
        Player.AdData.ChannelConversion = "highiap";
        Player.ProcessData.GetMainConfig = true;
        var changes = 0;
        EventDispatcher.AddEventListener(GlobalEvents.PlayTagChange, () => changes++);
        // One call moves the player by one step at most. At level 150 the first call goes from
        // highiap back to campaign, and the next from campaign to user_free. With the step from
        // the initial campaign to highiap that makes three changes, and repeated calls without a
        // new tag trigger no event.
        foreach (var (level, tag) in new[] { (1, "highiap"), (149, "highiap"), (150, "campaign"), (150, "user_free"), (150, "user_free") })
        {
            UnlockLevel(level);
            Player.BusinessData.TaggingPlayer();
            Assert.Equal(tag, Player.BusinessData.PlayerTag);
        }
        Assert.Equal(3, changes);
    }

    [Fact]
    public void SegmentCanFollowFromAListOfCampaigns()
    {
        Player.ProcessData.GetMainConfig = true;
        Player.AdData.ChannelGroupId = "77";
        Player.AdData.ChannelConversion = "nothing";
        UPlayerPrefs.SetBool(PrefKeys.PlayerTaggingTagByAppsflyer, true);
        Player.BusinessData.TaggingPlayer();
        Assert.Equal("highiap", Player.BusinessData.PlayerTag);
    }

    [Fact]
    public void SegmentIsNotChangedWithoutTheConfiguration()
    {
        // A purchase of 20 would otherwise lead to pay_mid, as in the next test.
        Player.SourceData = null;
        Buy(20);
        Player.BusinessData.TaggingPlayer();
        Assert.Equal("campaign", Player.BusinessData.PlayerTag);
    }

    [Fact]
    public void NewSegmentLoadsItsActivitiesAtOnce()
    {
        // The level and version limits are as wide as possible, so that the tag alone decides
        // whether the activity is loaded.
        Player.ProcessData.ActivityData = new() { Activities = { ["a"] = new() { Tags = "pay_mid", StartLevel = 1, EndVersionCode = int.MaxValue } } };
        Buy(20);
        Player.BusinessData.TaggingPlayer();
        Assert.Equal(["a"], Player.CurrentActivityData.ActivityData.Activities.Keys);
    }

    private static void Buy(float price)
    {
        // The product is listed before it is bought, because its price stands only in this entry.
        // The invariant format keeps the point in 14.99 on computers that write a comma.
        Player.ShopData.ServerProductList["pack"] = new() { id = "pack", productDollarPrice = FormattableString.Invariant($"{price}") };
        Player.ShopData.PurchaserSucceed("pack");
    }

    /// <summary>
    /// Turns a level counted from 1 into world, subworld and level, all counted from 0. The first
    /// subworld has a length of its own, so the loop takes off NUM_FIRSTLEVEL once and NUM_LEVEL
    /// from then on. Level 1 gives (0, 0, 0), and level NUM_FIRSTLEVEL + 1 is the first one of the
    /// second subworld.
    /// </summary>
    private static void UnlockLevel(int level)
    {
        var levelInSubWorld = level - 1;
        var subWorld = 0;
        for (var levels = Const.NUM_FIRSTLEVEL; levelInSubWorld >= levels; levels = Const.NUM_LEVEL)
        {
            levelInSubWorld -= levels;
            subWorld++;
        }
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) =
            (subWorld / Const.NUM_SUBWORLD, subWorld % Const.NUM_SUBWORLD, levelInSubWorld);
        // The game's own count has to lead back to the same level. If the two ever differ, the
        // test stops here instead of checking a segment for the wrong level.
        Assert.Equal(level, Player.LevelData.CurrentAbsUnlockLevel);
    }
}

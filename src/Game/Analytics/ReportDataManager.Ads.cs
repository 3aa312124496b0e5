/*
 * Sends analytics events when the player is offered, asks for, finishes or refuses a video,
 * together with values that describe the player's state. The reporting methods build a new
 * dictionary through one of the helpers below and pass it to Tell. The helpers stack: Player
 * supplies the base, InPlay adds levels and scene, and InShop adds where the shop was opened from;
 * AfterSubWorld also starts from Player, while AtPiggyBank stands alone. Values are read at the
 * moment of the call, so coins booked before a completion method runs are already in its
 * remaincoins. Methods with an empty body send nothing.
 */
namespace Quillet.Game;

// What happens around videos and ads.
public sealed partial class ReportDataManager
{
    // The player asks for a video, and has watched it.
    public static void GameRewardVideoButtonClick() => Tell("ad_gameplay", InPlay());
    public static void GameRewardVideoComplete() => Tell("ad_gameplay_played", InPlay());
    public static void BonusWordRewardVideoButtonClick() => Tell("ad_extraword_gameplay", InPlay());
    public static void BonusWordRewardVideoComplete() => Tell("ad_extraword_played", InPlay());
    public static void LackCoinRewardVideoButtonClick() => Tell("ad_lackcoin_gameplay", InPlay());
    public static void LackCoinRewardVideoComplete() => Tell("ad_lackcoin_played", InPlay());
    public static void SubWorldRewardVideoButtonClick() => Tell("ad_subworld_gameplay", AfterSubWorld());
    public static void SubWorldRewardVideoComplete() => Tell("ad_subworld_played", AfterSubWorld());
    /// <summary>
    /// In this pair, "ad_wrong_played" marks the click and "ad_wrong_complete" the watched video,
    /// whereas in the other pairs the suffix "_played" marks the watched video.
    /// </summary>
    public static void WrongWordRewardVideoButtonClick() => Tell("ad_wrong_played", InPlay());
    public static void WrongWordRewardVideoComplete() => Tell("ad_wrong_complete", InPlay());
    public static void RewardVideoButtonClick() => Tell("ad_addgem", InShop());
    public static void RewardVedioPlaySuccess() => Tell("ad_addgem_played", InShop());
    public static void PiggyBankVideoAdClick() => Tell("ad_piggybank_click", AtPiggyBank());
    public static void PiggyBankRewardVideoComplete() => Tell("ad_piggybank_played", AtPiggyBank());
    public static void ButterFlyRewardVideoButtonClick() { }
    public static void ButterFlyRewardVideoComplete() { }
    public static void ButterFlyGameRewardVideoButtonClick() { }
    public static void ButterFlyGameRewardVideoComplete() { }
    public static void HalloweenLifeRewardVideoButtonClick() { }
    public static void HalloweenLifeRewardVideoComplete() { }
    public static void HalloweenGameRewardVideoButtonClick() { }
    public static void HalloweenGameRewardVideoComplete() { }

    // An offer is shown, and refused.
    public static void WrongWordRewardVideoDlgPopup() => Tell("ad_wrong_popup", InPlay());
    public static void WrongWordRewardVideoDlgClose() => Tell("ad_wrong_close", InPlay());
    public static void RewardVideoPopup() => Tell("ad_addgem_popup", InShop());
    public static void ShopRewardVideoDigClose() => Tell("ad_addgem_close", InShop());

    /// <summary>For every video, wherever it was watched.</summary>
    public static void AllRewardedVideoComplete(string type)
    {
        var about = InPlay();
        // InPlay returns a new dictionary on each call, so removing the key affects only this
        // event.
        about.Remove("groupid");
        about["adCount"] = $"{Data.PlayerData.VideoShowTimes}";
        about["address"] = type;
        Tell("video_complete", about);
    }

    public static void ADInit() => GameAnalytics.LogEvent("unityinitadlib");
    /// <summary>
    /// The event's name comes from the method's name, so renaming the method also renames the
    /// event. The call names Fabric directly and doesn't consult the event filter.
    /// </summary>
    public static void InterstitialOfferConflict() => GameAnalytics.fabricLogEvent(nameof(InterstitialOfferConflict));
    public static void AD_INCOME(float ecpm) { }
    public static void RewardadTimes() { }

    public static void Removeads_explain()
    {
        // The method's name serves both as the key of this check and as the event's name, so a
        // rename changes both.
        if (CUtils.CanReportCurrentPoint(nameof(Removeads_explain), true)) GameAnalytics.LogEvent(nameof(Removeads_explain));
    }

    // Nobody asked for more than the call so far.
    public static void AllRewardedVideoDisplay(string type) { }
    public static void FirstTimeWatchVideo(string address) { }
    public static void InterstitialAdShow(string levelType) { }

    private static DataManager Data => AppFacade.Instance.GetDataManager;

    private static void Tell(string name, Dictionary<string, string> about) => GameAnalytics.LogEventWithParameters(name, about);

    private static Dictionary<string, string> InPlay()
    {
        var about = Player();
        about["abslevel"] = $"{CUtils.GetCurAbsClassicLevel()}";
        about["butterFlyabslevel"] = CUtils.GetCurAbsButterflyLevel();
        about["scene"] = Stage.Scenes.Active;
        return about;
    }

    private static Dictionary<string, string> InShop()
    {
        // Inherits the values of InPlay and Player, so a key added there also appears in the
        // shop's events.
        var about = InPlay();
        about["adaddress"] = $"{StoreDialog.Source}";
        return about;
    }

    private static Dictionary<string, string> AfterSubWorld()
    {
        var about = Player();
        // Reports the index before the current one: if TotalSubWordIndex is 8, the event carries
        // 7.
        about["abs_subworld"] = $"{Data.LevelData.TotalSubWordIndex - 1}";
        // The key is the same as in InPlay, but the value comes from the unlocked level instead of
        // GetCurAbsClassicLevel, so the two can differ.
        about["abslevel"] = $"{Data.LevelData.CurrentAbsUnlockLevel}";
        return about;
    }

    /// <summary>
    /// Doesn't build on Player, so these events carry no coins, hints or days. The level's key is
    /// "adslevel" here, not "abslevel".
    /// </summary>
    private static Dictionary<string, string> AtPiggyBank() => new()
    {
        ["adslevel"] = $"{Data.LevelData.CurrentAbsUnlockLevel}", ["shoptype"] = CUtils.GetShopType(), ["adclass"] = Data.BusinessData.PlayerTag,
    };

    private static Dictionary<string, string> Player() => new()
    {
        ["adclass"] = Data.BusinessData.PlayerTag, ["remaincoins"] = $"{Data.CurrencyData.CurrentBalance}", ["remainhint"] = $"{CUtils.GetRemainAllHint()}",
        ["installdays"] = $"{CUtils.GetDays()}", ["onlinedays"] = $"{Data.PlayerData.LoginDays}", ["groupid"] = Data.ShopData.GroupId,
    };
}

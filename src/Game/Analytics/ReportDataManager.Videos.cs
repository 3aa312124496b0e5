/*
 * Passes a fixed report name to Send for each moment of a video offer: shown, clicked, watched or
 * closed. The methods take hardly any arguments because the definition in ReportDefinitions.Events
 * names the values, such as coins, hints and segment, and Send reads them during the call. So it
 * matters whether a caller reports before or after it changes the player's coins. The names must
 * match the keys in Events exactly, or nothing is sent and no error is logged.
 */
namespace Quillet.Game;

// Reports about videos that players watch for a reward, and about other ads.
public sealed partial class ReportDataManager
{
    public static void GameRewardVideoButtonClick() => Send("ad_gameplay");
    public static void GameRewardVideoComplete() => Send("ad_gameplay_played");
    public static void BonusWordRewardVideoButtonClick() => Send("ad_extraword_gameplay");
    public static void BonusWordRewardVideoComplete() => Send("ad_extraword_played");
    public static void LackCoinRewardVideoButtonClick() => Send("ad_lackcoin_gameplay");
    public static void LackCoinRewardVideoComplete() => Send("ad_lackcoin_played");
    /// <summary>
    /// The two reports for sub-worlds add abs_subworld to the player's values and, unlike the
    /// reports for gameplay, contain no scene.
    /// </summary>
    public static void SubWorldRewardVideoButtonClick() => Send("ad_subworld_gameplay");
    public static void SubWorldRewardVideoComplete() => Send("ad_subworld_played");
    public static void WrongWordRewardVideoDlgPopup() => Send("ad_wrong_popup");
    public static void WrongWordRewardVideoDlgClose() => Send("ad_wrong_close");
    /// <summary>
    /// A click is sent as ad_wrong_played here, while in the other pairs a name that ends in
    /// "_played" means that the video was watched. For this offer, that is ad_wrong_complete.
    /// </summary>
    public static void WrongWordRewardVideoButtonClick() => Send("ad_wrong_played");
    public static void WrongWordRewardVideoComplete() => Send("ad_wrong_complete");
    public static void RewardVideoPopup() => Send("ad_addgem_popup");
    public static void ShopRewardVideoDigClose() => Send("ad_addgem_close");
    public static void RewardVideoButtonClick() => Send("ad_addgem");
    public static void RewardVedioPlaySuccess() => Send("ad_addgem_played");
    public static void PiggyBankVideoAdClick() => Send("ad_piggybank_click");
    public static void PiggyBankRewardVideoComplete() => Send("ad_piggybank_played");

    /// <summary>Reports that the player has watched a video for a reward. The place that offered the video sends its own report as well.</summary>
    public static void AllRewardedVideoComplete(string type) => Send("video_complete", type);

    /// <summary>
    /// The definition has no values and no services, so the event is sent with an empty list, and
    /// the table EventFilter decides who gets it.
    /// </summary>
    public static void ADInit() => Send("unityinitadlib");
    /// <summary>
    /// The definition names Fabric as its service, so the table EventFilter isn't consulted for
    /// this event.
    /// </summary>
    public static void InterstitialOfferConflict() => Send("InterstitialOfferConflict");
}

/*
 * Names texts for stored preferences as constants, without reading or writing anything itself. The
 * text on the right identifies a stored entry, not the constant's name, and the two often differ.
 * A constant can therefore be renamed freely, but a changed text no longer finds a value stored
 * under the old one. The class is partial, so a new name must not exist in another of its parts.
 */
namespace Quillet.Game;

// The game doesn't use these keys.
public static partial class PrefKeys
{
    public const string ABCPurchase = "abc_purchase";
    public const string TileGamePlayTime = "TileGamePlayTime";
    /// <summary>
    /// The text lacks the "Last" of the constant's name, so search for both when looking for uses.
    /// </summary>
    public const string LimitSaleLastBuyTime = "LimitSaleBuyTime";
    public const string SubscriptionActivityBeginTime = "sub_a_1";
    public const string SubscriptionActivityIsStart = "sub_a_2";
    public const string ShopPendingList = "ShopPendingListItem";
    public const string Daily_Index = "daily_index";
    public const string Level_Save = "level_save";
    public const string Daily_Level_Save = "daily_level_save";
    public const string Player_Near_Login_Time_Day = "Info_PlayernearloginPayTimeDay";
    public const string Player_Setting_Notification = "localnotification_enabled";
    public const string PlayerGatheredItems = "PlayerGatherItmes";
    public const string DailyReward_UserGroup = "playinfo";
    /// <summary>
    /// By their names, this and the next two constants are values for the group above, not keys of
    /// their own.
    /// </summary>
    public const string DailyReward_UserGroup_A = "A";
    public const string DailyReward_UserGroup_B = "B";
    public const string DailyReward_UserGroup_C = "C";
    public const string DailyReward_ClaimTime = "DailyRewardTime";
    /// <summary>
    /// This and the next two constants are named as states, so they too are values to compare with,
    /// not places to store something.
    /// </summary>
    public const string DailyReward_ShowState_NotShow = "cannot_show";
    public const string DailyReward_ShowState_NeedShow = "should_show";
    public const string DailyReward_ShowState_HaveShown = "shown";
    public const string NoviceGuidance_Bonus = "noviceguidance_bonus";
    public const string NoviceGuidance_Daily1 = "noviceguidance_daily1";
    public const string NoviceGuidance_Daily2 = "noviceguidance_daily2";
    public const string UserLevelConfigJson = "user_level_config_json";
    public const string SubscriptionBeginTime = "sub_begin_time";
    public const string PiggyBankShowingIap = "pb_s_iap";
    public const string FirstAppStart = "uFirstOpenApp";
    public const string TwoDayRetention = "twoDayRetention";
    public const string SevenDayRetention = "sevenDayRetention";
    public const string MapQuestTypeJsonKeyMap = "mapQuestTypeJsonKeyMap";
    public const string ButterflyCacheFileId = "ButtflyCacheFileId";
    public const string ButterflyRandomGroup = "ButtflyABRand";
    /// <summary>
    /// The two versions have separate texts, so a value stored under one isn't found under the
    /// other.
    /// </summary>
    public const string EconomicVersion1 = "EconomicVersion_V1";
    public const string EconomicVersion3 = "EconomicVersion_V3";
    public const string EconomicMarkOldUser = "EconomicOldUser";
    public const string PushAppMarkOldUser = "PushApp_OldUser";
    public const string PushAppCacheFileId = "PushApp_CacheFileId";
    public const string PRK_BUY_ITEMS = "PRK_Buy_Items";
    public const string TileGameHistory = "TileGameHistroy";
    public const string TileGameOpeningActivities = "TileGameOpeningActivityDatas";
}

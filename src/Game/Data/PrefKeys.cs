/*
 * Names the text keys under which the game's stored values are kept, so that the code that reads a
 * value and the code that writes it agree on one spelling. There is no logic here: callers such as
 * PlayerData pass a constant to CPlayerPrefs or UPlayerPrefs, or to helpers built on them.
 * CPlayerPrefs adds a prefix of its own, so one constant leads to different entries in the two
 * classes, and reading, writing, HasKey and deleting must stay with the same class for a given
 * value. Constants described as key prefixes need their ending added before use. Some keys are
 * written as literals elsewhere, for example in PlayerInfoUtils, so compare a new key with those
 * too.
 */
namespace Quillet.Game;

/// <summary>
/// The keys under which the player's values are stored. If a key is changed, existing players lose the value.
/// </summary>
public static partial class PrefKeys
{
    // Coins, offers and purchases
    public const string Currency = "coins";
    /// <summary>
    /// Stored values are found by the text on the right, not by the constant's name. The constant
    /// can be renamed freely, but "new_curreny" must stay as it is, letter for letter.
    /// </summary>
    public const string NewCurrency = "new_curreny";
    /// <summary>
    /// The stored text says "currency_owed", so search for that and not for the constant's name
    /// when looking through stored data.
    /// </summary>
    public const string PendingBalance = "currency_owed";
    public const string ABPurchase = "ab_purchase";
    public const string GroupPurchase = "group_purchase";
    public const string PromotionPopupProgress = "P_PopupProgress";
    public const string PromotionPopupTimes = "P_PopupTimes";
    public const string PromotionPopupTimesPerDay = "P_PopupTimesPerDay";
    public const string PromotionPopupDay = "P_PopupDay";
    public const string LimitSaleActiveTime = "LimitSaleActiveTime";
    /// <summary>
    /// The stored text begins with "New_", unlike that of LimitSaleActiveTime, so the two keys
    /// can't be derived from each other.
    /// </summary>
    public const string LimitSaleIsActive = "New_LimitSaleIsActive";
    public const string PurchasedItem = "PurchasedItem";
    /// <summary>
    /// PurchasedItem, OncePurchasedItem and Purchases are three separate entries, although their
    /// names are close. Writing one leaves the other two unchanged.
    /// </summary>
    public const string OncePurchasedItem = "OncePurchasedItem";
    public const string Purchases = "Purchases";
    /// <summary>
    /// This key and the next are stored without the "Purchased" of their names.
    /// PurchaseHintHalfTime, further down, is a different entry.
    /// </summary>
    public const string PurchasedHalfHoursHalfHint = "HalfHoursHalfHint";
    public const string PurchasedOneHoursHalfHint = "OneHoursHalfHint";
    public const string ShowNoAdsSale = "ShowNoAdsSale";
    public const string HasSeenAd = "HasSeenAd";
    public const string HasSeenInbox = "HasSeenInbox";
    public const string SaleActivityEndTime = "sale_activity_endtime";
    public const string BoughtOffers = "bought_offers";
    public const string SubscriptionItem = "SubscriptionItem";
    public const string ClickShopItem = "ClickShopItem";
    public const string LastOnceOfferRefreshTime = "LastOnceOfferRefreshTime";
    /// <summary>
    /// PlayerData.IsBuy keeps its flag here through CPlayerPrefs. If the key is missing, the player
    /// counts as someone who has never bought anything.
    /// </summary>
    public const string BuyItem = "buy_item";

    // Progress in the word game
    public const string Current_World = "current_world";
    public const string Current_Sub_World = "current_sub_world";
    public const string Current_Level = "current_level";
    public const string Unlocked_World = "unlocked_world";
    public const string Unlocked_Sub_World = "unlocked_sub_world";
    public const string Unlocked_Level = "unlocked_level";
    public const string Unlocked_Maplevel = "unlocked_maplevel";
    public const string Level_Progress = "level_progress";
    public const string Level_Board = "level_board";
    /// <summary>
    /// The daily keys start with a capital D, while "level_progress" and its neighbours are all
    /// lower case. Copy the text exactly, because a key that differs in case is a different string.
    /// </summary>
    public const string Daily_Level_Progress = "Daily_level_progress";
    /// <summary>
    /// The key is the constant's own name, because of nameof. Renaming this constant therefore
    /// changes the stored key as well, which isn't so for constants with a literal; put the old
    /// name in quotes before renaming it.
    /// </summary>
    public const string PlayerLogin_Daily = nameof(PlayerLogin_Daily);
    public const string Daily_Level_Day = "Daily_level_day";
    public const string Daily_Level_Index = "Daily_level_index";
    /// <summary>
    /// PlayerData.ExtraProgress raises negative values to 0 when it is read, but stores what it is
    /// given. After setting -2, the property returns 0 while -2 stays stored, so code that reads
    /// this key directly has to expect negative numbers.
    /// </summary>
    public const string Extra_Progress = "extra_progress";
    public const string Extra_prefix = "Extra_prefix";
    public const string DynamicLevel = "DynamicLevel";
    public const string IsDynamicLevel = "IsDynamicLevel";
    public const string LevelType = "LevelType";

    // Sound
    public const string SoundEnabled = "sound_enabled";
    public const string MusicEnabled = "music_enabled";

    // Scores
    public const string AllPlayerScore = "All_PlayerScore";
    /// <summary>
    /// The stored text has a small s, "Playerscore", as does the daily key below, whereas
    /// "PlayerScoreGoldPig" has a capital one.
    /// </summary>
    public const string PlayerScore = "Playerscore";
    public const string PlayerScoreDaily = "Playerscore_daily";
    public const string PlayerScoreGoldPig = "PlayerScoreGoldPig";
    public const string PlayerLastAllScore = "PlayerLastAllScore";

    // Lives, and the butterfly and Halloween modes
    public const string LifeCount = "LifeCount";
    public const string LatestLifeTime = "LatestLifeTime";
    public const string InfinityLifeStartTime = "InfinityLifeStartTime";
    public const string InfinityLifeDuration = "InfinityLifeDuration";
    public const string NeedShowMapHand = "NeedShowMapHand";
    /// <summary>
    /// ButterFly with a capital F and Butterfly with a small one both occur in this group, in names
    /// and in stored texts. Take the constant rather than typing the key.
    /// </summary>
    public const string ButterFlyUnLockedLevel = "ButterFlyUnLockedLevel";
    public const string ButterFlyClaimedBoxIndex = "ButterFlyClaimedBoxIndex";
    public const string ButterFlyTotalUnLockedLevel = "ButterFlyTotalUnLockedLevel";
    public const string ButterFlyLastID = "ButterFlyLastID";
    public const string ButterFlyWordLibIndex = "ButterFlyWordLibIndex";
    public const string ButterflyLevelFailedTimes = "ButterflyLevelFailedTimes";
    public const string ButterflyUnlockSubworld = "ButterflyUnlockSubworld";
    /// <summary>
    /// The stored text lacks the "Subworld" of the constant's name. It differs from
    /// "ButterFlyUnLockedLevel" above only in a few letters, yet the two are separate entries.
    /// </summary>
    public const string ButterflySubworldUnlockLevel = "ButterflyUnlockLevel";
    public const string ButterflySubworldClaimBox = "ButterflySubworldClaimBox";
    /// <summary>
    /// Stored through UPlayerPrefs, as is ButterflyHasNewUnlock. Reading either through
    /// CPlayerPrefs would look under a prefixed key and miss the player's value.
    /// </summary>
    public const string ButterflyStart = "ButterflyStart";
    public const string ButterflyHasNewUnlock = "ButterflyHasNewUnlock";
    public const string ButterflyCurrentSubworld = "ButterflyCurrentSubworld";
    public const string HalloweenLifeCount = "HalloweenLifeCount";
    public const string HalloweenLatestLifeTime = "HalloweenLatestLifeTime";
    /// <summary>
    /// As with PlayerLogin_Daily, nameof ties the stored key to this identifier, so a rename would
    /// lose the value.
    /// </summary>
    public const string HolidaysResetLevel = nameof(HolidaysResetLevel);

    // The player
    public const string Player_Near_Login_Time = "Info_playernearloginPayTime";
    /// <summary>
    /// The key contains no date, so one entry serves for all days. PlayerData only stores the
    /// number it is given; setting it back to 0 on a new day is up to the code that notices the
    /// change.
    /// </summary>
    public const string Player_CompleteLevel_PerDay = "player_complete_level_per_day";
    /// <summary>
    /// PlayerData falls back to -1 here, not 0, so a player without a stored value can be told
    /// apart from one whose stored count is 0.
    /// </summary>
    public const string Player_Login_Days = "player_login_days";
    /// <summary>
    /// Falls back to 1, like the current streak below. PlayerData doesn't raise this maximum when
    /// the streak grows; the two are set independently.
    /// </summary>
    public const string Player_MaxLoginConsecutiveDays = "player_max_login_consecutive_days";
    /// <summary>
    /// PlayerData.Initilize checks with HasKey whether this key exists. If not, it takes over the
    /// count stored under an older key, if there is one. A changed text would make the key seem
    /// missing and bring back that old count, or start the streak again at 1.
    /// </summary>
    public const string Player_LoginConsecutiveDays = "player_login_consecutive_days";
    /// <summary>
    /// The fallback is the current time, and reading doesn't store it, so until a date is set each
    /// start looks like the day of installation. Two day counts begin here: for an installation on
    /// Monday at 10:00 and a clock at Wednesday 9:00, PlayerInfoUtils.GetDayOfPlay compares
    /// calendar dates and returns 3, while PlayerData.GetDaysGapInstallApp counts full 24 hours and
    /// returns 2.
    /// </summary>
    public const string Player_Install_Day = "FirstInstallDay";
    public const string Player_Open_Shop_Times = "info_playerOpenShopTimes";
    public const string Player_Free = "Player_Free";
    public const string Player_isOldPlayer = "Player_isOldPlayer";
    /// <summary>
    /// The stored text is only "Player_sop", so a search for the constant's name in stored data
    /// finds nothing.
    /// </summary>
    public const string Player_SpecialOfferPopup = "Player_sop";
    public const string PlayerLanguage = "Player_Languages_info_word";
    /// <summary>
    /// Holds a list in one string, each name followed by a comma. Code that adds a name has to keep
    /// the closing comma, or the next name would run into it.
    /// </summary>
    public const string PlayerPreserve = "PlayerPreserve";
    public const string PlayerRateGame = "rate_game";
    public const string Player_Downloadbackground = "downloadbackground";
    public const string Player_BuyAllItems = "Player_BuyAllItems";
    public const string Player_ClickAllItems = "Player_ClickAllItems";
    public const string Player_PayMoneyCount = "Player_PayMoneyCount";
    public const string Player_theLastPayProductID = "Player_theLastPayProductID";
    public const string Player_PlayerTag = "Player_PlayerTag";
    /// <summary>
    /// PlayerData.Unlocked_ExtraWord doesn't pass this key itself. It goes through GuideData.Bonus,
    /// which keeps the value in one object, so change the flag there and not by writing to a key.
    /// </summary>
    public const string Unlock_ExtraWord = "Unlock_ExtraWord";
    public const string PlayerPopFacebookPanelTimes = "PlayerPopFacebookPanelTimes";
    public const string PlayerTheLastPayTime = "PlayerTheLastPayTime";
    public const string PlayerDistanceInTwoPay = "playerDistanceInTwoPay";
    public const string PlayerDistanceInTwoLogin = "PlayerDistanceInTwoLogin";
    public const string PlayerMapDailyGuidIsShowed = "PlayerMapDailyGuidIsShowed";
    /// <summary>
    /// PlayerData stores this through CPlayerPrefs, under the property PlaerOpenGameTimes, which is
    /// spelled differently from this constant.
    /// </summary>
    public const string PlayerOpenGameTimes = "PlayerOpenGameTimes";
    public const string PlayerFirstTag = "PlayerFirstTag";
    public const string PlayerHintDouble = "PlayerHintDouble";
    /// <summary>
    /// Holds a plain total, not an average: PlayerInfoUtils.SetPassLevelDay adds 1 for each level
    /// won, and GetLevelsWon returns the number as it is. The counts for single days have keys such
    /// as "passlevel_day3", with the number directly after "day", so they can't collide with this
    /// text.
    /// </summary>
    public const string PassLevelDayAverage = "passlevel_day_average";
    public const string GiveUpdateReward = "give_update_reward";
    public const string GiveUpdateReward_Version = "give_update_reward_version";
    public const string PlayerSubscription = "Player_Subscription";
    /// <summary>
    /// If nothing is stored, PlayerData uses Const.DefaultWordGroups, so a change to that default
    /// also reaches players for whom this key was never written.
    /// </summary>
    public const string PlayerWordGroup = "PlayerWordGroup";
    public const string LackCoinsClose = "LackCoinsClose";
    /// <summary>
    /// The stored text has the ending "_Inbox_Rank", which the constant's name doesn't show.
    /// </summary>
    public const string PlayerRewardGifts = "PlayerRewardGifts_Inbox_Rank";
    public const string signCountKey = "signCountKey";
    /// <summary>
    /// A separate entry from Player_Install_Day. PlayerData.InstallAppTime uses only the latter, so
    /// setting that property doesn't update this value.
    /// </summary>
    public const string InstallTimeUTC = "InstallTimeUTC";
    public const string IsUserSyncCloudData = "IsUserSyncCloudData";
    /// <summary>
    /// PlayerData.IsUserSyncDataDone writes here only if the value changes, and then triggers an
    /// event. Writing to this key directly would leave both the value in memory and the listeners
    /// out of date.
    /// </summary>
    public const string IsUserSyncDataDone = "IsUserSyncDataDone";

    /// <summary>A key prefix. The address of the service follows, because the player's passphrase is only valid there.</summary>
    public const string Passphrase = "PassWords";

    public const string WasSignedOut = "WasSignedOut";
    public const string UseOnLinePData = "UseOnLinePData";
    public const string DeviceId = "DeviceId";
    public const string SyncFbFullTipShown = "SyncFbFullTipShown";
    /// <summary>
    /// Neither the name nor the text can be guessed from the other; existing saves know this value
    /// only as "UserDevSyncChooseOver".
    /// </summary>
    public const string HasReplacedSave = "UserDevSyncChooseOver";

    /// <summary>
    /// The furthest progress in any saved game that the player knows of. The stored name "DeclinedSave" is historical: at first, only saved games that
    /// the player had declined were stored here.
    /// </summary>
    public const string LastSeenProgress = "DeclinedSave";

    /// <summary>
    /// Stored as "LastGift", without "Time".
    /// </summary>
    public const string LastGiftTime = "LastGift";
    public const string MaxUnlockDate = "MaxUnlockDate";

    // Ads
    public const string RewardVideo_TotalShowTimes = "reward_video_total_showtimes";
    /// <summary>
    /// The stored text speaks of the shop, although the constant and PlayerData.VideoShowTimes
    /// don't.
    /// </summary>
    public const string RewardVideo_ShowTimes = "shop_video_showtimes";
    public const string RewardVideo_ShowFailTimes = "reward_video_show_fail_count";
    public const string Remove_Ads = "remove_ads";
    public const string Butterfly_RewardVideo_ShowTimes = "Butterfly_RewardVideo_ShowTimes";
    /// <summary>
    /// PlayerData calls this a count for one day, but its setter has no notion of days. The count
    /// goes on growing until a caller sets it to 0.
    /// </summary>
    public const string WrongWord_RewardVideoDlg_CloseTimes = "WrongWord_RewardVideoDlg_CloseTimes";
    public const string WrongWordVideoTVTipShow = "WrongWordVideoTVTipShow";
    /// <summary>
    /// The "m_" belongs to the stored key and can't be dropped as if it were only a naming style.
    /// </summary>
    public const string AdUserGroup = "m_AdUserGroup";
    public const string HalloweenLife_RewardVideo_ShowTimes = "HalloweenLife_RewardVideo_ShowTimes";
    /// <summary>
    /// The stored text starts with "ad_inter", not with the constant's name. PlayerData reads it
    /// through UPlayerPrefs.
    /// </summary>
    public const string InterAd_ShowTimes = "ad_inter_display_count";

    // The first daily reward
    public const string DailyReward_ShowState = "FirstDailyRewardShowState";

    // Attribution: how the player found the game
    public const string ResetRewardVideoTime = "ResetRewardVideoTime";
    /// <summary>
    /// The stored text says "organic", but the constant is named for a group. Don't conclude from
    /// the text that the value is a flag.
    /// </summary>
    public const string ChannelGroup = "channel_organic";
    public const string ChannelConversion = "channel_conversion";
    public const string AppsflyerAllData = "AppsflyerAllData";
    public const string FaceBookImageURL = "FaceBookImageURL";

    // Guides that have been shown
    public const string NoviceGuidance_FirstLevel = "noviceguidance_firstlevel";
    /// <summary>
    /// Texts in this group are all lower case up to "noviceguidance_dailymore" and have capitals
    /// from NoviceGuidance_HalfHint on. No single rule turns a constant's name into its key, so
    /// don't build these keys in code.
    /// </summary>
    public const string NoviceGuidance_ShuffleAndHint = "noviceguidance_shuffleandhint";
    public const string NoviceGuidance_RemoveAds = "noviceguidance_removeads";
    public const string NoviceGuidance_ChallengeWord = "noviceguidance_challengeword";
    public const string NoviceGuidance_NewSubWorld = "noviceguidance_newsubworld";
    public const string NoviceGuidance_Quests = "noviceguidance_quests";
    public const string NoviceGuidance_Events = "noviceguidance_events";
    public const string NoviceGuidance_BonusBan = "noviceguidance_bonusban";
    public const string NoviceGuidance_SpecificHint = "noviceguidance_specifichint";
    public const string NoviceGuidance_DailyWord = "noviceguidance_dailyword";
    public const string NoviceGuidance_DailyMore = "noviceguidance_dailymore";
    public const string NoviceGuidance_HalfHint = "NoviceGuidance_HalfHint";
    public const string NoviceGuidance_MultiHint = "NoviceGuidance_MultiHint";
    public const string NoviceGuidance_ReduceMoves = "NoviceGuidance_ReduceMoves";
    /// <summary>
    /// "Buttefly" is spelled this way in the name and in the stored text, and the same goes for the
    /// next key. A search for "Butterfly" misses both.
    /// </summary>
    public const string NoviceGuidance_ButteflyLevelGuide0 = "NoviceGuidance_ButteflyLevelGuide0";
    public const string NoviceGuidance_ButteflyLevelGuide4 = "NoviceGuidance_ButteflyLevelGuide4";
    public const string ButterflyEnterBtnClicked = "ButterflyEnterBtnClicked";
    public const string HalloweenSlideGuide = "HalloweenSlideGuide";
    public const string ReduceLifeGuideShown = "ReduceLifeGuideShown";
    public const string BuyLifeGuideShown = "BuyLifeGuideShown";
    public const string ClaimGiftGuideShown = "ClaimGiftGuideShown";
    public const string BeeGuide = "BeeGuide";

    /// <summary>A key prefix, followed by the game mode. The value is the level in which the bee hint was last offered.</summary>
    public const string BeesOffered = "BeesOffered";

    // Friends and rankings
    public const string FireBaseFriendDictionary = "FireBaseFriendDictionary";
    public const string FireBaseFakeFriendDictionary = "FireBaseFakeFriendDictionary";

    /// <summary>A key prefix, followed by the address of a service. The value is the secret that identifies the player there.</summary>
    public const string Secret = "secret ";

    /// <summary>A key prefix, followed by the address of a service. The value contains the player's earlier secrets that the service didn't know.</summary>
    public const string OlderSecrets = "secrets aside ";

    public const string UserInputEmail = "user_input_email";

    /// <summary>A key prefix, followed by the level in which the player was asked for an e-mail address.</summary>
    public const string EmailAsked = "email asked ";

    /// <summary>
    /// Unlike "email asked ", this text has no space at the end, since nothing is documented as
    /// following it. In the prefixes the space separates the ending: for level 12, EmailAsked gives
    /// "email asked 12".
    /// </summary>
    public const string EmailPaid = "email paid";

    /// <summary>A key prefix, followed by a bonus code. The player hasn't received the coins for this code yet.</summary>
    public const string CodeTicket = "code ticket ";

    public const string NotificationState = "notification state";
    public const string PushAppRandId = "PushApp_RandId";
    public const string PushAppUrlScheme = "PushApp_UrlScheme";
    public const string PushAdVideoShow = "PushAdVideoShow";
    public const string AdMaterialIndex = "AdMaterialIndex";

    // The daily box, and the gift for returning players
    public const string DailyRewardTime = "DailyRewardTime";
    public const string DailyBoxDay = "daily box day";
    public const string DailyBoxWins = "daily box wins";
    /// <summary>
    /// Stored as "daily box presented", whereas the other two daily box texts match their
    /// constants.
    /// </summary>
    public const string DailyBoxShown = "daily box presented";
    /// <summary>
    /// The text is just "is back", which is short and general, so take care not to use it for
    /// anything else.
    /// </summary>
    public const string WelcomeBackDue = "is back";

    /// <summary>The gifts that the player has begun to collect.</summary>
    public const string GiftsBeingCollected = "gifts begun";

    /// <summary>
    /// Separate from GiftsBeingCollected, whose text is "gifts begun". A gift can thus be recorded
    /// as begun without being recorded here.
    /// </summary>
    public const string GiftsPaid = "gifts paid";

    /// <summary>A key prefix, followed by the address of the service at which the player is signed in.</summary>
    public const string SignedIn = "signed in ";

    /// <summary>
    /// PlayerData.FbLogined keeps its copy of the sign-in state here through CPlayerPrefs. It can
    /// lag behind the real state, so don't use the stored value as proof that the player is signed
    /// in now.
    /// </summary>
    public const string FaceBookLogined = "PlayerFaceBookLogined";
    /// <summary>
    /// Despite the "Get" in the text, the value is a flag: PlayerData.FbLoginGiftClaimed reads it
    /// as false if it is missing.
    /// </summary>
    public const string FbLoginGiftClaimed = "GetFacebookLoginGift";
    public const string FaceBookID = "FaceBookID";
    public const string FaceBookUserEmail = "FaceBookUserEmail";
    public const string FaceBookName = "FaceBookName";
    public const string PlayerIDFAID = "PlayerIDFAID";
    public const string PlayerDefaultImage = "PlayerDefaultImage";
    public const string PlayerPresRewardDataTime = "PlayerPresRewardDataTime";
    public const string PlayerPreviousScore = "PlayerPreviousScore";
    /// <summary>
    /// Shortened to "PPLevel" in storage, while PlayerPreviousScore above is stored under its full
    /// name.
    /// </summary>
    public const string PlayerPreviousLevel = "PPLevel";
    public const string PlayerTempName = "PlayerTempName";
    public const string PlayerGetedRewardTimes = "PlayerGetedRewardTimes";
    public const string PlayerGetedRewardWeeks = "PlayerGetedRewardWeeks";
    public const string PlayerRefreshRewardTimes = "PlayerRefreshRewardTimes";
    public const string PlayerSendGift = "PlayerSendGift";
    public const string PlayerInitRankScore = "PlayerInitRankScore";
    public const string PlayerTaggingTagByAppsflyer = "PlayerTaggingTagByAppsflyer";
    public const string UseFakeTag = "useFakeTag";
    public const string FakeTag = "fakeTag";

    // Values from servers
    public const string SuperNetUrl = "SuperNetUrl";
    public const string IapNetUrl = "IapNetUrl";

    // Daily sign-in and activities
    public const string PlayerDailySignClaimCount = "PlayerDailySignClaimCount";
    /// <summary>
    /// PlayerData writes this date with CUtils.DATETIME_FORMAT and passes the same format when it
    /// reads it, with January 1, 1970 as the fallback. Reading and writing must go on using one
    /// format, or stored dates may no longer be understood.
    /// </summary>
    public const string PlayerLastDailySignClaimDate = "PlayerLastDailySignClaimDate";
    /// <summary>
    /// The stored text ends in "Config", which keeps it apart from "PlayerDailySignRoundData"
    /// below.
    /// </summary>
    public const string PlayerDailySignRound = "PlayerDailySignRoundConfig";
    public const string PlayerDailySignPanelShowTimes = "PlayerDailySignPanelShowTimes";
    public const string PlayerDailySignRoundData = "PlayerDailySignRoundData";
    public const string PlayerActivityConfig = "PlayerActivityConfig";
    public const string ActivitysPlayerEverBeen = "ActivitysPlayerEverBeen";
    public const string BigActivity = "bigactivity";
    public const string HalloweenMapGuide = "HalloweenMapGuide";
    public const string HalloweenActivityNew = "HalloweenActivityNew";
    public const string HolidayTasks = "HolidayTasks";
    /// <summary>
    /// The three task keys ending in "_Key" have texts that don't follow their constants: this one
    /// doesn't mention counts, the next is spelled "Clamed", and SeenHolidayTasks is stored as
    /// "ShowedTaskItemId_Key". Keep all of them as they are.
    /// </summary>
    public const string HolidayTaskCounts = "HolidayTask_Key";
    public const string ClaimedHolidayTasks = "ClamedHolidayTask_Key";
    public const string SeenHolidayTasks = "ShowedTaskItemId_Key";

    // Hints
    public const string NormalHintRemainCount = "normalhint_remain_count";
    public const string SpecificHintRemainCount = "specifichint_remain_count";
    public const string MultiHintRemainCount = "multihint_remain_count";
    public const string Hint_Half_Time = "hint_half_time";
    public const string SpecificHint_Half_Time = "specifichint_half_time";
    public const string MultiHint_Half_Time = "multihint_half_time";
    /// <summary>
    /// Written without underscores, as is "multihintsubcount", unlike the remaining counts, times
    /// and costs of the hints.
    /// </summary>
    public const string MultiHint_Unlock = "multihintunlock";
    public const string PurchaseHintHalfTime = "PurchaseHintHalfTime";
    public const string MultiHint_Cost = "multihint_cost";
    public const string SpecificHint_Cost = "specifichint_cost";
    public const string NormalHint_Cost = "normalhint_cost";
    public const string SubscriptionMultiHintCount = "multihintsubcount";

    // Subscription and coin jar ("piggy bank")
    public const string SubscriptionMultiHintBeginTime = "sub_multihint_begin_time";
    public const string PiggyBankCurrencyBalance = "pb_currency";
    public const string PiggyBankLevel = "pb_level";
    public const string PiggyBankActive = "pb_active";
    public const string PiggyBankAccountLevel = "pb_accountlevel";
    /// <summary>
    /// Three levels are stored for the jar: "pb_level", "pb_accountlevel" and this one. The texts
    /// are easy to confuse, and each has its own entry.
    /// </summary>
    public const string PiggyBankAnimationLevel = "pb_accountAnimationlevel";
    public const string PiggyBankShowingIapList = "pb_s_iaplist";
    /// <summary>
    /// From here on, the texts are only numbered, "pb_c_1" to "pb_c_5", and don't tell what they
    /// hold. Swapping two of them would still compile, but a stored time such as "pb_c_2" would
    /// then be read as the count of "pb_c_3".
    /// </summary>
    public const string PiggyBankClaimFreeTimes = "pb_c_1";
    public const string PiggyBankClaimTime = "pb_c_2";
    public const string PiggyBankBuyCount = "pb_c_3";
    public const string PiggyBankPopupTimes = "pb_c_4";
    public const string PiggyBankFullPopupTimes = "pb_c_5";

    // Reminders, ratings and quests
    public const string disableNotiKey = "disableNotiKey";
    /// <summary>
    /// The key comes from nameof, as does the next one, so renaming either constant would leave the
    /// stored value behind under the old name.
    /// </summary>
    public const string LocalNotification_Daily = nameof(LocalNotification_Daily);
    public const string PlannedReminders = nameof(PlannedReminders);
    public const string fiveRatedKey = "fiveRatedKey";
    public const string rateGiveCoin = "rateGiveCoin";
    public const string refreshDailyQuestTime = "refreshDailyQuestTime";
    public const string dailyQuestBackList = "dailyQuestBackList";
    public const string finishedDailyQuestNormals = "finishedDailyQuestNormals";
    public const string finishedDailyQuestSpecials = "finishedDailyQuestSpecials";
    public const string currentShowDailyQuest = "currentShowDailyQuest";
    public const string EventCurentItems = "EventCurentItems";
    public const string EventItemQueue = "EventItemQueue";
    public const string EventItempos = "EventItempos";
    public const string EventItemRewardList = "EventItemRewardList";
    public const string mapSideQuestsFinished = "mapSideQuestsFinished";
    public const string mapSideQuestCurrentShow = "mapSideQuestCurrentShow";

    // Configurations and reports
    public const string BusinessConfigVersion = "BusinessConfigVersion";
    public const string PrivacyPolicyShown = "PrivacyPolicyShown";
    /// <summary>
    /// Exists next to "unlocked_world" and its neighbours in the word game section. The "new_" keys
    /// are separate entries, so updating one set doesn't update the other.
    /// </summary>
    public const string New_Unlocked_World = "new_unlocked_world";
    public const string New_Unlocked_Sub_World = "new_unlocked_sub_world";
    public const string New_Unlocked_Level = "new_unlocked_level";
    /// <summary>
    /// PlayerData keeps this flag and the next through UPlayerPrefs and falls back to false. Losing
    /// the key would make the data look as if it had not been reported yet.
    /// </summary>
    public const string BQReportedBaseData = "BQReportedBaseData";
    public const string BQReportedInitialValue = "BQReportedInitialValue";
    public const string BQReportedTagChangeValue = "BQReportedTagChangeValue";
    /// <summary>
    /// Holds a string, unlike the two flags above. The property for it is
    /// PlayerData.FaqReportFbbaseDataFBId.
    /// </summary>
    public const string BQFBBaseDataFbId = "BQFBBaseDataFbId";
    /// <summary>
    /// The stored text, "NBIoutTimeSave", has nothing in common with the constant, so only this
    /// line connects the two.
    /// </summary>
    public const string OnlineTimes = "NBIoutTimeSave";

    // Prices and rewards of the player's test group
    public const string EconomicVersion2 = "EconomicVersion_V2";
    public const string EconomicNormalHint = "EconomicNormalHint_V1";
    public const string EconomicSpecificHint = "EconomicSpecificHint_V1";
    public const string EconomicMultiHint = "EconomicMultiHint_V1";
    public const string EconomicRewardVideoRatio = "EconomicRewardVideoRatio_V1";
    public const string EconomicProductHintIndex = "EconomicProductHintIndex_V1";
    public const string EconomicButterflyMoveCoin = "EconomicButterflyMoveCoin_V1";
    public const string EconomicIsAready = "EconomicIsAready_V1";
    public const string EconomicRandId = "EconomicRandId_V1";
    public const string EconomicGroupAB = "EconomicGroupAB_V1";
    public const string EconomicHalloweenMoveCoin = "EconomicHalloweenMoveCoin_V1";
    /// <summary>
    /// PlayerData.EconomicConfigData fills this on first reading, once prices are ready, and stores
    /// the JSON through its own setter. After that it returns the stored text, so later price
    /// changes don't appear until the property is set again.
    /// </summary>
    public const string EconomicConfigData = "EconomicConfigData";

    // Promoted apps
    public const string LoginBGImg_URL = "LoginBGImg_URL";

    // Push notifications
    public const string PN_appStart = "PN_appStart";
    public const string PN_subword2 = "PN_subword2";
    public const string PN_dc1 = "PN_dc1";
    public const string PN_dc_F_TS = "PN_dc_F_TS";
    public const string PN_tour1 = "PN_tour1";
    public const string PN_online_TS = "PN_online_TS";
    public const string PN_stage = "PN_stage";
    public const string PN_S_C = "PN_S_C";
    public const string PN_one_S_C = "PN_one_S_C";
    public const string PN_One_S_N = "PN_One_S_N";
    public const string PN_start_rep = "PN_start_rep";
    public const string PN_tour_TC = "PN_tour_TC";
    public const string PN_tour_C_C = "PN_tour_C_C";

    // Postcards ("golden pig")
    public const string GP_cur_c = "GP_cur_c";
    /// <summary>
    /// Differs from the key above in three letters only, "tar" against "cur". Both are plain
    /// strings, so the compiler can't notice if they are mixed up.
    /// </summary>
    public const string GP_tar_c = "GP_tar_c";
    public const string GP_inited = "GP_inited";
    public const string GP_produce_extra = "GP_produce_extra";
    public const string GP_lastRemained = "GP_lastRemained";
    public const string GP_config_ext_n = "GP_config_ext_n";
    public const string GP_openbox = "GP_openbox";
    public const string GP_levelremain_ext = "GP_levelremain_ext";
    public const string GP_lvl_n = "GP_lvl_n";
    public const string GP_lvl_progress = "GP_lvl_progress";
    public const string GP_unlocksubworld = "GP_unlocksubworld";
    /// <summary>
    /// Capital and small letters are mixed within these short keys, as in "GP_b_C" and "GP_cur_c".
    /// Use the constants, since a wrong letter gives a different key without any error.
    /// </summary>
    public const string GP_b_C = "GP_b_C";
    public const string GP_collect_G = "GP_collect_G";
    public const string GP_Cgold_G = "GP_Cgold_G";
    public const string GP_RP_G = "GP_RP_G";
    public const string GP_FW_G = "GP_FW_G";
    public const string GP_GoldFW_G = "GP_GoldFW_G";
    public const string GP_level2_G = "GP_level2_G";
    public const string GP_sw_G = "GP_sw_G";
    public const string GP_enter_guide = "GP_enter_guide";
    public const string GP_first_enter = "GP_first_enter";
    public const string GP_map_gift_guide = "GP_map_gift_guide";
    public const string GP_map_goldpig_guide = "GP_map_goldpig_guide";
    public const string GP_CacheFileId = "GP_CacheFileId";

    /// <summary>Whether the event is over, not whether a postcard is complete.</summary>
    public const string GP_complete = "GP_complete";

    /// <summary>
    /// Not to be confused with GP_unlocksubworld or GP_lvl_n; these are separate entries.
    /// </summary>
    public const string GP_unlock_level = "GP_unlock_level";
    public const string GP_map_level = "GP_map_level";

    // Tile, block and 3D games
    public const string TileOpenCacheFileId = "TileOpenCacheFileId";
    /// <summary>
    /// The current level, the highest level and the "CurCheckLevel" below are stored separately.
    /// Nothing here keeps them in step, so code that changes one has to update the others where
    /// needed.
    /// </summary>
    public const string TileGameCurLevel = "TileGameCurLevel";
    public const string TileGameMaxLevel = "TileGameMaxLevel";
    public const string TileGameCurCheckLevel = "TileGameCurCheckLevel";
    public const string TileGameOpenedGifts = "TileGameOpenedGifts";
    public const string TileGameGuideClickEntrance = "TileGameGuideClickEntrance";
    public const string TileGameGuideActivityOpen = "TileGameGuideActivityOpen";
    public const string TileGameGuideQuickEnterLevel = "TileGameGuideQuickEnterLevel";
    public const string TileGameGuideCheckPointGift = "TileGameGuideCheckPointGift";
    public const string TileGameGuideRules = "TileGameGuideRules";
    public const string TileGameGuideProps = "TileGameGuideProps";
    public const string TileGameGuideLevelPass = "TileGameGuideLevelPass";
    public const string TileGameGuideFlipRules = "TileGameGuideFlipRules";
    public const string TileGameGuideFlipProps = "TileGameGuideFlipProps";
    public const string TileGameGuideRepeatPlay = "TileGameGuideRepeatPlay";
    public const string TileGameGuideMajiangRules = "TileGameGuideMajiangRules";
    public const string TileGameGuideMajiangProps = "TileGameGuideMajiangProps";
    public const string TileGameGuideMajiangFlashlight = "TileGameGuideMajiangFlashlight";
    public const string TileGameGuideTile3DRules = "TileGameGuideTile3DRules";
    public const string TileGameGuideTile3DProps = "TileGameGuideTile3DProps";
    public const string BlockGuideRulesAchieveScore = "BlockGuideRulesAchieveScore";
    public const string BlockGuideRulesGem = "BlockGuideRulesGem";
    public const string BlockGuideProps = "BlockGuideProps";
    /// <summary>
    /// This key and the next have no game name in their text, unlike most of their neighbours, so
    /// another game must not choose the same general words for its own archive.
    /// </summary>
    public const string ArchiveKey_Normal = "ArchiveKey_Normal";
    public const string ArchiveKey_Journey = "ArchiveKey_Journey";
    public const string BlockBestScore = "BlockBestScore";
    public const string Jam3DGuideRules = "Jam3DGuideRules";
    public const string Jam3DGuideProps = "Jam3DGuideProps";
    public const string TileGameSelectedList = "TileGameSelectedList";
    public const string TileGameShowItemList = "TileGameShowItemList";
    public const string TileGameArchiveLevel = "TileGameArchiveLevel";
    public const string TileGameCreateDataList = "TileGameCreateDataList";
    public const string TileGameWithdrawDataList = "TileGameWithdrawDataList";
    public const string TileGameSelectDataList = "TileGameSelectDataList";
    public const string TileGameFlipCount = "TileGameFlipCount";
    public const string TileGameRemainingTime = "TileGameRemainingTime";
    public const string TileGameFlipSelected = "TileGameFlipSelected";
    public const string TileGamePrepareUseHeart = "TileGamePrepareUseHeart";
    public const string TileGameTimeScale = "TileGameTimeScale";
    public const string TileGameTimeScaleRemaining = "TileGameTimeScaleRemaining";
    public const string TileGameClickNum = "TileGameClickNum";
    public const string TileGameFlashlightInUse = "TileGameFlashlightInUse";
    public const string TileGamePlayonTimes = "TileGamePlayonTimes";
    public const string TileGameCoinPlayonTimes = "TileGameCoinPlayonTimes";
    public const string TileNextGetFreeHeartTime = "TileNextGetFreeHeartTime";
    public const string TileUserHeartCount = "TileUserHeartCount";
    public const string TileActivityId = "TileActivityId";
    public const string TileGameActivityCanOpen = "TileGameActivityCanOpen";
    public const string TileGameJoinedActivityIds = "TileGameJoinedActivityIds";
    public const string TileGameAdVideoGetProp = "TileGameAdVideoGetProp";
    public const string TileGameInterTime = "TileGameInterTime";
    public const string TileGameInterCount = "TileGameInterCount";
    public const string TileGameIsNewVersionPlayer = "TileGameIsNewVersionPlayer";
    /// <summary>
    /// This text is the beginning of the next key, "TileGameLevelProgressCache". A search or a
    /// deletion by prefix would catch both.
    /// </summary>
    public const string TileGameLevelProgress = "TileGameLevelProgress";
    public const string TileGameLevelProgressCache = "TileGameLevelProgressCache";
    /// <summary>
    /// Only the constant is written in capitals; the stored text follows the style of the other
    /// tile game keys.
    /// </summary>
    public const string TILEGAME_LEVEL_REWARDS = "TileGameLevelRewards";
}

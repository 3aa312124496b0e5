/*
 * Gives events constant names, so that the code that triggers an event and the code that listens
 * use the same text, and the compiler finds typing errors. EventDispatcher takes the value as its
 * key. The types of the arguments aren't recorded here, so a trigger and its listeners have to
 * agree on them. Values must differ from each other: two constants with the same text would be one
 * event, and the compiler wouldn't report it. A value made with nameof changes when its constant
 * is renamed, while a value written as text stays the same.
 */
namespace Quillet.Game;

/// <summary>The names of all events that <see cref="EventDispatcher"/> can raise.</summary>
public static partial class GlobalEvents
{
    // ---- the start, scenes and settings ----

    public const string DataManagerInitFinish = nameof(DataManagerInitFinish);
    public const string SceneChanged = nameof(SceneChanged);
    public const string SceneChangeLoadAniOver = nameof(SceneChangeLoadAniOver);
    public const string HalloweenMapLoadingFinished = nameof(HalloweenMapLoadingFinished);
    /// <summary>
    /// Main triggers this without arguments, just after it has released the scene that was loaded
    /// in the background. A listener for it is therefore a plain Action.
    /// </summary>
    public const string LoginBgChange = nameof(LoginBgChange);
    public const string BackgroundChanged = nameof(BackgroundChanged);
    public const string BlurEffect = nameof(BlurEffect);
    public const string OnSettingSlideShow = nameof(OnSettingSlideShow);
    public const string SettingPanelBottomButtonClick = nameof(SettingPanelBottomButtonClick);
    public const string NotiToggleChanged = nameof(NotiToggleChanged);
    /// <summary>
    /// PlatformUtil.SetUserIDGroup stores the new group before it triggers this, and passes no
    /// argument. Listeners get the group from PlatformUtil.GetUserIDGroup, which already returns
    /// the new one.
    /// </summary>
    public const string E_UserIDGroupChange = nameof(E_UserIDGroupChange);
    public const string CheckTaskQueue = nameof(CheckTaskQueue);

    // ---- configuration and data from servers ----

    public const string LoadServerJson = "ServerJsonLoadSuccess";
    /// <summary>
    /// The value differs from the constant's name, as with LoadServerJson above. In a log or a list
    /// of the router's keys, look for "JsonLoadLocalFinish".
    /// </summary>
    public const string LoadLocalJson = "JsonLoadLocalFinish";
    /// <summary>
    /// Success and failure are two independent events. Code that waits for the end of the request
    /// in either case has to listen to both.
    /// </summary>
    public const string NetDataLoadSuccess = nameof(NetDataLoadSuccess);
    public const string NetDataLoadFail = nameof(NetDataLoadFail);
    public const string BusinessConfigDataRequestSuccess = nameof(BusinessConfigDataRequestSuccess);
    public const string BusinessConfigDataRequestFail = nameof(BusinessConfigDataRequestFail);
    /// <summary>
    /// A third key beside success and failure. Triggering it calls neither the listeners for
    /// BusinessConfigDataRequestSuccess nor those for BusinessConfigDataRequestFail.
    /// </summary>
    public const string BusinessConfigDataLocalInit = nameof(BusinessConfigDataLocalInit);
    public const string RemoteActivityConfigLoaded = nameof(RemoteActivityConfigLoaded);
    /// <summary>
    /// Written with a small b, unlike ManagerName.FireBaseManager.
    /// </summary>
    public const string FirebaseInitSuccess = nameof(FirebaseInitSuccess);
    public const string GiftDataRev = nameof(GiftDataRev);

    // ---- levels of the word game ----

    public const string CheckWord = nameof(CheckWord);
    /// <summary>
    /// The value is in small letters only, so the text "SelectACell" would be a different string.
    /// Use the constant.
    /// </summary>
    public const string SelectACell = "selectacell";
    public const string LeaveGameCanvas = nameof(LeaveGameCanvas);
    public const string PlayTagChange = nameof(PlayTagChange);
    public const string ComboStateShow = nameof(ComboStateShow);
    public const string OnHideScoreSlide = nameof(OnHideScoreSlide);
    public const string GECompleteNewLevel = nameof(GECompleteNewLevel);

    // ---- hints ----

    public const string ExitSpecificHintStatus = nameof(ExitSpecificHintStatus);
    public const string HideSkills = nameof(HideSkills);
    /// <summary>
    /// Each kind of hint has its own event, so the event itself tells listeners which kind is
    /// meant. A new kind needs a new constant, and listeners that handle all kinds must be added to
    /// it too.
    /// </summary>
    public const string AddNormalHintCount = nameof(AddNormalHintCount);
    public const string AddSpecificHintCount = nameof(AddSpecificHintCount);
    public const string AddMultiHintCount = nameof(AddMultiHintCount);
    /// <summary>
    /// The counterpart of AddNormalHintCount, although its name doesn't contain "Normal".
    /// </summary>
    public const string AddHintHalfTime = nameof(AddHintHalfTime);
    public const string AddSpecificHintHalfTime = nameof(AddSpecificHintHalfTime);
    public const string AddMultiHintHalfTime = nameof(AddMultiHintHalfTime);
    public const string AutoUseRewardNormalHint = nameof(AutoUseRewardNormalHint);
    public const string GEUseProp = nameof(GEUseProp);

    // ---- the map ----

    public const string MapAlphaChange = nameof(MapAlphaChange);
    public const string MapSceneDailyShow = nameof(MapSceneDailyShow);
    public const string MapCurrentLevelVisible = nameof(MapCurrentLevelVisible);
    public const string MapPanelAnim = nameof(MapPanelAnim);
    public const string MapSliderButtonFlushedButtons = nameof(MapSliderButtonFlushedButtons);
    public const string MapHandGuideShow = nameof(MapHandGuideShow);
    public const string MapHandGuideClose = nameof(MapHandGuideClose);
    public const string RedDot = nameof(RedDot);
    public const string SubWorldChanged = nameof(SubWorldChanged);
    /// <summary>
    /// The value contains "Subword", whereas SubWorldChanged and ButterflyUnlockSubworld contain
    /// "world". A text search for one spelling doesn't find the other.
    /// </summary>
    public const string UnlockNewSubword = nameof(UnlockNewSubword);
    /// <summary>
    /// Begins with the whole name of the event above, but keys are compared as a whole, so
    /// listeners for UnlockNewSubword aren't called for this one.
    /// </summary>
    public const string UnlockNewSubwordComplete = nameof(UnlockNewSubwordComplete);
    public const string PassLevelItemShake = nameof(PassLevelItemShake);

    // ---- gardens and Halloween ----

    public const string LifeCountChange = nameof(LifeCountChange);
    public const string ButterflyUnlockSubworld = nameof(ButterflyUnlockSubworld);
    /// <summary>
    /// Separate from LifeCountChange. A view that shows both counts has to listen to both events.
    /// </summary>
    public const string HalloweenLifeCountChange = nameof(HalloweenLifeCountChange);
    public const string HalloweenSlideGuide = nameof(HalloweenSlideGuide);

    // ---- coins, purchases and offers ----

    public const string RubyBalanceSet = nameof(RubyBalanceSet);
    public const string ClaimCoinDialogClose = nameof(ClaimCoinDialogClose);
    /// <summary>
    /// The value has the prefix "On", which the constant lacks. The same is true of PurchaseFailed,
    /// so nameof would change both keys.
    /// </summary>
    public const string PurchaseSuccessful = "OnPurchaseSuccessful";
    public const string PurchaseFailed = "OnPurchaseFailed";
    public const string PurchaseRecordChanged = nameof(PurchaseRecordChanged);
    public const string GEShopBuy = nameof(GEShopBuy);
    public const string LimitSaleStart = nameof(LimitSaleStart);
    public const string LimitSaleEnd = nameof(LimitSaleEnd);
    public const string LimitSaleTagChange = nameof(LimitSaleTagChange);
    public const string ShowPromoteDialog = nameof(ShowPromoteDialog);
    public const string SubscriptionBeginTimer = nameof(SubscriptionBeginTimer);
    public const string PiggyBankFinish = nameof(PiggyBankFinish);
    public const string PiggyBankClaim = nameof(PiggyBankClaim);
    public const string PiggyBankClaimTimeChanged = nameof(PiggyBankClaimTimeChanged);

    // ---- ads ----

    public const string RewardVideoRunOutOf = nameof(RewardVideoRunOutOf);
    /// <summary>
    /// The underscore is part of the key, as nameof copies the name exactly.
    /// </summary>
    public const string GEWatched_Ad = nameof(GEWatched_Ad);
    public const string RemoveAd = nameof(RemoveAd);
    public const string ShowBanner = nameof(ShowBanner);
    public const string HideBanner = nameof(HideBanner);
    /// <summary>
    /// Independent of PlatformEvents: RaiseViewDidAppear calls the listeners of a C# event and
    /// doesn't trigger this one.
    /// </summary>
    public const string BannerAppeared = nameof(BannerAppeared);
    public const string BannerDisaAppeared = nameof(BannerDisaAppeared);

    // ---- friends and the player's account ----

    public const string FaceBookInitOver = nameof(FaceBookInitOver);
    /// <summary>
    /// This event and the two below are separate keys. A listener that needs the player's
    /// information as well as the login shouldn't rely on this name alone, since triggering it
    /// doesn't trigger the others.
    /// </summary>
    public const string FaceBookLoginedSuccessful = nameof(FaceBookLoginedSuccessful);
    public const string FaceBookLoginedAndInfoLoadedSuccessful = nameof(FaceBookLoginedAndInfoLoadedSuccessful);
    public const string FaceBookUserInfoLoaded = nameof(FaceBookUserInfoLoaded);
    public const string FaceBookNeedRefreshGift = nameof(FaceBookNeedRefreshGift);
    /// <summary>
    /// Written with a small b, unlike the other names in this group, which matters when searching
    /// for them.
    /// </summary>
    public const string FacebookInviteFriendData = nameof(FacebookInviteFriendData);
    public const string InboxChanged = nameof(InboxChanged);
    public const string SignedOutElsewhere = nameof(SignedOutElsewhere);
    public const string UserSyncDataDoneChanged = nameof(UserSyncDataDoneChanged);

    // ---- activities ----

    public const string ActivityPanelShow = nameof(ActivityPanelShow);
    public const string ActivityPanelShowRubyState = nameof(ActivityPanelShowRubyState);
    public const string ActivitysRewardDialogClose = nameof(ActivitysRewardDialogClose);
    public const string SliderEventState = nameof(SliderEventState);
    public const string ReflashTips = nameof(ReflashTips);
    public const string EventQuestWindowHiden = nameof(EventQuestWindowHiden);
    public const string DailySignClaimClicked = nameof(DailySignClaimClicked);
    public const string DailySignMustClaim = nameof(DailySignMustClaim);
    public const string DailySignStateChanged = nameof(DailySignStateChanged);
    public const string GoldPigStateChanged = nameof(GoldPigStateChanged);
    public const string WeekendRankStateChanged = nameof(WeekendRankStateChanged);
    public const string WeekendRankChangeName = nameof(WeekendRankChangeName);

    // ---- puzzle games ----

    public const string E_TileGameOpen = nameof(E_TileGameOpen);
    public const string E_TileGameClose = nameof(E_TileGameClose);
    public const string E_TileGameContinue = nameof(E_TileGameContinue);
    public const string E_TileGameTimeFreeze = nameof(E_TileGameTimeFreeze);
    public const string E_TileGameRefreshLevelMap = nameof(E_TileGameRefreshLevelMap);
    public const string E_EnterActivityScene = nameof(E_EnterActivityScene);
    public const string E_LeaveActivityScene = nameof(E_LeaveActivityScene);
    /// <summary>
    /// The four page events are independent keys. The dispatcher doesn't enforce an order or pairs
    /// among them, so the code that triggers them is responsible for both.
    /// </summary>
    public const string E_PageBeginOpen = nameof(E_PageBeginOpen);
    public const string E_PageOpened = nameof(E_PageOpened);
    public const string E_PageBeginClose = nameof(E_PageBeginClose);
    public const string E_PageClosed = nameof(E_PageClosed);
    public const string E_TileGameRefreshOpenTime = nameof(E_TileGameRefreshOpenTime);
    public const string E_TileGameRefreshProp = nameof(E_TileGameRefreshProp);
    public const string E_TileGameRefreshGold = nameof(E_TileGameRefreshGold);
    public const string E_TileGameRefreshShopItem = nameof(E_TileGameRefreshShopItem);
    public const string E_TileGameIsPurchasing = nameof(E_TileGameIsPurchasing);
    /// <summary>
    /// Not linked to PurchaseSuccessful: triggering one doesn't reach listeners of the other. The
    /// same applies to the two events for failed purchases.
    /// </summary>
    public const string E_TileGamePurchaseSuccess = nameof(E_TileGamePurchaseSuccess);
    public const string E_TileGamePurchaseFailed = nameof(E_TileGamePurchaseFailed);
    public const string E_TileGameLoadOnlineOpenConfig = nameof(E_TileGameLoadOnlineOpenConfig);
    public const string E_TileGameLoadOnlineLevelConfig = nameof(E_TileGameLoadOnlineLevelConfig);
    /// <summary>
    /// The block game's configurations have keys of their own, so listeners for
    /// E_TileGameLoadOnlineLevelConfig aren't called for
    /// E_BlockGameLoadOnlineBlockJourneyLevelConfig.
    /// </summary>
    public const string E_BlockGameLoadOnlineBlockPoolConfig = nameof(E_BlockGameLoadOnlineBlockPoolConfig);
    public const string E_BlockGameLoadOnlineBlockJourneyLevelConfig = nameof(E_BlockGameLoadOnlineBlockJourneyLevelConfig);
    public const string E_BlockGameLoadOnlineBlockGenerateLogicConfig = nameof(E_BlockGameLoadOnlineBlockGenerateLogicConfig);
}

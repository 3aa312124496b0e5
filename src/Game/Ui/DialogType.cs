/*
 * Names each dialog by a number that counts up implicitly from the explicit -1 of the first
 * member. Since no other member has a value of its own, the position in the list is the value:
 * inserting, removing or reordering a name shifts all later ones, and a number kept from before
 * would then mean another dialog.
 */
namespace Quillet.Game;

/// <summary>
/// The types of dialogs. New types must be added at the end, because the numeric values are fixed. Types without an entry in <see cref="DialogTemplates"/>
/// are unused, such as <see cref="DialogType.SettingDialog"/>: the settings are a <see cref="SettingPanel"/>.
/// </summary>
public enum DialogType
{
    /// <summary>
    /// Only None lies below zero, so Pause is 0 and DailyRewardDialog is 11. An unset field or
    /// default(DialogType) is therefore Pause and not None; code that means "no dialog" has to
    /// assign None explicitly.
    /// </summary>
    None = -1, Pause, Shop, HowtoPlay, ExtraWord, Win, RateDialog, EmailDialog, Gift, ShopSuccess, RewardVideoDialog, NoAdsOnSaleDialog, DailyRewardDialog,
    /// <summary>
    /// Counting continues across the line breaks, from 12 here to 18 for FBSignIn. SettingDialog
    /// holds 14 even though it is unused, and deleting it would move FBLoginGift from 15 to 14.
    /// </summary>
    DailyRewardCoinDialog, DailyRewardCostLessDialog, SettingDialog, FBLoginGift, InviteFriends, Friends, FBSignIn,
    PromptForPublishDialog, Inbox, PromotionIphoneX, DailyWinDialog, StoneDialog, ShopSuccessDialog, AnswerDialog, BackDialog,
    ShareScoreDialog, ShareRankDialog, FBLoginFail, PromotionNormal, PromotionNoAds, PromotionHalfHint, PromotionFreeHint, LimitSale,
    SpecialOfferGift, SevenDialog, LuckyDialog, ConsoleDialog, DailyGiftWheel, DailySignHelp, DailySignHint3Guide, ActivityReward,
    MultiHintGuideDialog, ActivityCombDesDialog, ActivityCoinDesDialog, ActivityLevelDesDialog, ActivityHelpDialog, WaitDialog,
    QuitDialog, SubscriptionDialog, SubscriptionPrivilegeDialog, ChooseSyncDataDialog, ChooseSyncDataTipDialog, SubscriptionSuccessDialog,
    SelectHowToPlayDialog, ShopPiggyBankDialog, CommentText, PushDialog, PushDisAbleDialog, PushContinueDialog, ShopAccountSuccessDialog,
    PiggyBankAccountDialog, PromoteVideoDialog, HintRewardDialog, RateGiftDialog, WinVideoRewardDialog, SpecialLevelDialog,
    BonusWordDialog, PiggyBankWinDialog, HowToPlayGoodScoreDialog, OldRateDialog, EmailGiftDialog, EmailCodeDialog, BuyLifeDialog,
    PromoteSmallDialog, PromoteLargeDialog, ButterflyDialog, GiftLifeDialog, PrivacyPolicyDialog, WrongWordRewardVideoDialog,
    PiggyBankRewardVideoDialog, GiftPackageActivityDialog, WinParentVhildSuitDialog, WebDialog, HalloweenDialog, HalloweenGiftLifeDialog,
    HalloweenBuyLifeDialog, NoAdsSuccessDialog, TipSyncDataChooseDialog, SyncFbFullTipDialog, BonusWordMissingDialog,
    BonusWordMissingResultDialog, DictionaryDialog, DictionaryListDialog, WeekRankStartDialog, WeekRankListDialog, WeekRankEndDialog,
    WeekRankGiftDialog, SuperWeekRankStartDialog, SuperWeekRankListDialog, SuperWeekRankEndDialog, SuperWeekRankGiftDialog,
    WeekRankChangeNameDialog, UpdateDialog, PushDailyChallenge, PushDailyGift, PushFullStaff, PushParStaff, PushLevelGift, HolidayGiftBox,
    /// <summary>
    /// These run from 111 to 117, so a name appended after AddressDialog gets 118.
    /// </summary>
    SaleActivityDetailDialog, SaleActivityPopDialog, Promotion_NewPlayer_Dialog, UpLoadDataType, BeeDialog, BeeGuideDialog, AddressDialog,
}

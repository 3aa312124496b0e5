namespace Quillet.Game;

/// <summary>Creates the dialog for each <see cref="DialogType"/>. A new type needs an entry here.</summary>
public static class DialogTemplates
{
    public static IReadOnlyDictionary<DialogType, Func<Dialog>> All { get; } = new Dictionary<DialogType, Func<Dialog>>
    {
        // Words
        [DialogType.ExtraWord] = static () => new ExtraWordDialog(),
        [DialogType.BonusWordMissingDialog] = static () => new BonusWordMissingWordDialog(),
        [DialogType.BonusWordMissingResultDialog] = static () => new BonusWordMissingResultDialog(),
        [DialogType.DictionaryDialog] = static () => new DictionaryDialog(),
        [DialogType.DictionaryListDialog] = static () => new DictionaryDialog(),

        // The program and its help
        [DialogType.WaitDialog] = static () => new WaitDialog(),
        [DialogType.StoneDialog] = static () => new StoneClickDialog(),
        [DialogType.QuitDialog] = static () => new QuitDialog(),
        [DialogType.UpdateDialog] = static () => new UpdateDialog(),
        [DialogType.WebDialog] = static () => new WebDialog(),
        [DialogType.AddressDialog] = static () => new AddressDialog(),
        [DialogType.PrivacyPolicyDialog] = static () => new PrivacyPolicyDialog(),

        // Hints and gifts
        [DialogType.BeeDialog] = static () => new BeeRewardVideoDialog(),
        [DialogType.MultiHintGuideDialog] = static () => new MultiHintGuideDialog(),
        [DialogType.HintRewardDialog] = static () => new HintRewardDialog(),
        [DialogType.Gift] = static () => new GiftDialog(),
        [DialogType.RateGiftDialog] = static () => new GiftDialog(),
        [DialogType.WinVideoRewardDialog] = static () => new WinVideoRewardDialog(),
        [DialogType.RewardVideoDialog] = static () => new RewardVideoDialog(),
        [DialogType.PromoteVideoDialog] = static () => new RewardVideoDialog(),
        [DialogType.WrongWordRewardVideoDialog] = static () => new WrongWordRewardVideoDialog(),

        // Shop and offers
        [DialogType.Shop] = static () => new StoreDialog(),
        [DialogType.NoAdsOnSaleDialog] = static () => new NoAdsOnSaleDialog(),
        [DialogType.ShopSuccessDialog] = static () => new ShopSuccessDialog(),
        [DialogType.NoAdsSuccessDialog] = static () => new ShopSuccessDialog(),
        [DialogType.SubscriptionSuccessDialog] = static () => new ShopSuccessDialog(),
        [DialogType.SubscriptionDialog] = static () => new SubscriptionDialog(),
        [DialogType.SubscriptionPrivilegeDialog] = static () => new SubscriptionPrivilegeDialog(),
        [DialogType.ShopPiggyBankDialog] = static () => new PiggyBankDialog(),
        [DialogType.PiggyBankAccountDialog] = static () => new PiggyBankAccountDialog(),
        [DialogType.PiggyBankRewardVideoDialog] = static () => new PiggyBankRewardVideoDialog(),
        [DialogType.ShopAccountSuccessDialog] = static () => new ShopSuccessDialog(),
        [DialogType.PromoteLargeDialog] = static () => new PromoteDialog(),
        [DialogType.Promotion_NewPlayer_Dialog] = static () => new PromoteDialog(),
        [DialogType.LimitSale] = static () => new LimitSaleDialog(),
        [DialogType.SaleActivityDetailDialog] = static () => new SaleActivityDetailDialog(),
        [DialogType.SaleActivityPopDialog] = static () => new SaleActivityPopDialog(),
        [DialogType.GiftPackageActivityDialog] = static () => new GiftPackageActivity(),

        // Lives and daily gifts
        [DialogType.BuyLifeDialog] = static () => new BuyLifeDialog(),
        [DialogType.GiftLifeDialog] = static () => new GiftLifeDialog(new GardenLives()),
        [DialogType.AnswerDialog] = static () => new AnswerDialog(),
        [DialogType.DailyGiftWheel] = static () => new DailySignGiftWheelDialog(),
        [DialogType.DailySignHelp] = static () => new DailySignHelpDialog(),

        // Events and the tournament
        [DialogType.ActivityReward] = static () => new ActivitysRewardDialog(),
        [DialogType.HalloweenDialog] = static () => new HalloweenDesDialog(),
        [DialogType.HalloweenBuyLifeDialog] = static () => new BuyLifeDialog(),
        [DialogType.HalloweenGiftLifeDialog] = static () => new GiftLifeDialog(new HalloweenLives()),
        [DialogType.ActivityCombDesDialog] = static () => new ActivityDialog(ActivityEnum.Combo),
        [DialogType.ActivityLevelDesDialog] = static () => new ActivityDialog(ActivityEnum.Level),
        [DialogType.ActivityCoinDesDialog] = static () => new ActivityDialog(ActivityEnum.Coin),
        [DialogType.ActivityHelpDialog] = static () => new ActivitysHelpDialog(),
        [DialogType.WeekRankStartDialog] = static () => new WeekRankStartTipDialog(),
        [DialogType.SuperWeekRankStartDialog] = static () => new WeekRankStartTipDialog(),
        [DialogType.WeekRankListDialog] = static () => new WeekRankListDialog(),
        [DialogType.SuperWeekRankListDialog] = static () => new WeekRankListDialog(),
        [DialogType.WeekRankEndDialog] = static () => new WeekRankFinishDialog(),
        [DialogType.SuperWeekRankEndDialog] = static () => new WeekRankFinishDialog(),
        [DialogType.WeekRankGiftDialog] = static () => new WeekRankGiftDialog(),
        [DialogType.SuperWeekRankGiftDialog] = static () => new WeekRankGiftDialog(),
        [DialogType.WeekRankChangeNameDialog] = static () => new WeekRankChangeNameDialog(),

        // Ratings and e-mails
        [DialogType.RateDialog] = static () => new RateDialog(),
        [DialogType.OldRateDialog] = static () => new OldRateDialog(),
        [DialogType.CommentText] = static () => new CommentDialog(),
        [DialogType.EmailGiftDialog] = static () => new MailGiftDialog(),
        [DialogType.EmailCodeDialog] = static () => new MailCodeDialog(),

        // Reminders
        [DialogType.PushDialog] = static () => CreateReminderDialog("Your reminders are off. Would you like to turn them on again?"),
        [DialogType.PushDisAbleDialog] = static () => CreateReminderDialog("This computer blocks reminders. Would you like to allow them?"),
        [DialogType.PushContinueDialog] = static () => CreateReminderDialog("This computer has to allow reminders first. Allow them now?"),
        [DialogType.PushDailyGift] = static () => new PushDialog("Tomorrow's gift", "ui/icon-gift", "Would you like a reminder when the next one is ready?"),
        [DialogType.PushDailyChallenge] = static () => new PushDialog("Daily puzzle", "ui/icon-calendar", "Would you like a reminder when there is a new one?"),
        [DialogType.PushLevelGift] = static () => new PushDialog("Well on your way!", "ui/icon-map",
            "Would you like a reminder when something new is waiting on the map?"),
        [DialogType.PushFullStaff] = static () => new PushDialog("Next tournament", "ui/icon-trophy", "Would you like a reminder when it begins?"),
        [DialogType.PushParStaff] = static () => new PushDialog("A good place!", "ui/icon-medal", "Would you like a reminder when you can defend it?"),

        // The daily box
        [DialogType.DailyRewardDialog] = static () => new DailyRewardDialog(),
        [DialogType.DailyRewardCoinDialog] = static () => new GiftDialog(),
        [DialogType.DailyRewardCostLessDialog] = static () => new DailyRewardCostLessDialog(),
        [DialogType.BackDialog] = static () => new BackDialog(),

        // Friends, and the same game on several computers
        [DialogType.FBSignIn] = static () => new FBSignInDialog(),
        // Publishing a score requires the player to be signed in, so this type shows the dialog for signing in.
        [DialogType.PromptForPublishDialog] = static () => new FBSignInDialog(),
        [DialogType.FBLoginFail] = static () => new FBLoginFailDialog(),
        [DialogType.FBLoginGift] = static () => new FBLoginGiftDialog(),
        [DialogType.Friends] = static () => new FriendsDialog(),
        [DialogType.InviteFriends] = static () => new InviteFriendDialog(),
        [DialogType.ChooseSyncDataDialog] = static () => new ChooseSyncDataDialog(),
        [DialogType.ChooseSyncDataTipDialog] = static () => new ChooseSyncDataTipDialog(),
        [DialogType.TipSyncDataChooseDialog] = static () => new TipSyncDataChooseDialog(),
        [DialogType.SyncFbFullTipDialog] = static () => new SyncFbFullTipDialog(),
        [DialogType.UpLoadDataType] = static () => new UploadDataDialog(),

        // How to play
        [DialogType.SelectHowToPlayDialog] = static () => new SelectHowToPlay(),
        [DialogType.HowtoPlay] = static () => new HowToPlayDialog("The game", Theme.Green, HowToPlayPages.CreateWordPages),
        [DialogType.SpecialLevelDialog] = static () => new HowToPlayDialog("Special levels", Theme.Gold, HowToPlayPages.CreateSpecialLevelPages),
        [DialogType.BonusWordDialog] = static () => new HowToPlayDialog("Bonus words", Theme.Coral, HowToPlayPages.CreateBonusWordPages),

        // Sharing
        [DialogType.ShareScoreDialog] = static () => new ShareScoreDialog(),
        [DialogType.ShareRankDialog] = static () => new ShareRankDialog(),
        [DialogType.WinParentVhildSuitDialog] = static () => new WinParentVhildSuitDialog(Const.FACEBOOKMAINURL),
#if DEBUG
        // Release builds don't contain the developer tools.
        [DialogType.ConsoleDialog] = static () => new ConsoleDialog(),
#endif
        [DialogType.HowToPlayGoodScoreDialog] = static () => new HowToPlayDialog("Points", Theme.Blue, HowToPlayPages.CreatePointsPages),
    };

    private static PushDialog CreateReminderDialog(string question) => new("Reminders", "ui/icon-bell", question);
}

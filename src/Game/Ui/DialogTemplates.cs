namespace Quillet.Game;

/// <summary>What makes a dialog of each kind. <see cref="UnbuiltDialog"/> stands in for those that are missing here.</summary>
public static class DialogTemplates
{
    public static IReadOnlyDictionary<DialogType, Func<Dialog>> All { get; } = new Dictionary<DialogType, Func<Dialog>>
    {
        [DialogType.ExtraWord] = static () => new ExtraWordDialog(),
        [DialogType.BonusWordMissingDialog] = static () => new BonusWordMissingWordDialog(),
        [DialogType.BonusWordMissingResultDialog] = static () => new BonusWordMissingResultDialog(),
        [DialogType.DictionaryDialog] = static () => new DictionaryDialog(),
        [DialogType.DictionaryListDialog] = static () => new DictionaryDialog(),
        [DialogType.WaitDialog] = static () => new WaitDialog(),
        [DialogType.StoneDialog] = static () => new StoneClickDialog(),
        [DialogType.QuitDialog] = static () => new QuitDialog(),
        [DialogType.WebDialog] = static () => new WebDialog(),
        [DialogType.AddressDialog] = static () => new AddressDialog(),
        [DialogType.PrivacyPolicyDialog] = static () => new PrivacyPolicyDialog(),
        [DialogType.BeeDialog] = static () => new BeeRewardVideoDialog(),
        [DialogType.BeeGuideDialog] = static () => new BeeGuideDialog(),
        [DialogType.MultiHintGuideDialog] = static () => new MultiHintGuideDialog(),
        [DialogType.HintRewardDialog] = static () => new HintRewardDialog(),
        [DialogType.Gift] = static () => new GiftDialog(),
        [DialogType.WinVideoRewardDialog] = static () => new WinVideoRewardDialog(),
        [DialogType.RewardVideoDialog] = static () => new RewardVideoDialog(),
        [DialogType.PromoteVideoDialog] = static () => new RewardVideoDialog(),
        [DialogType.WrongWordRewardVideoDialog] = static () => new WrongWordRewardVideoDialog(),
        [DialogType.Shop] = static () => new StoreDialog(),
        [DialogType.NoAdsOnSaleDialog] = static () => new NoAdsOnSaleDialog(),
        [DialogType.ShopSuccessDialog] = static () => new ShopSuccessDialog(),
        [DialogType.NoAdsSuccessDialog] = static () => new ShopSuccessDialog(),
        [DialogType.SubscriptionSuccessDialog] = static () => new ShopSuccessDialog(),
        [DialogType.SubscriptionDialog] = static () => new SubscriptionDialog(),
        [DialogType.SubscriptionPrivilegeDialog] = static () => new SubscriptionPrivilegeDialog(),
        [DialogType.BuyLifeDialog] = static () => new BuyLifeDialog(),
        [DialogType.GiftLifeDialog] = static () => new GiftLifeDialog(),
        [DialogType.AnswerDialog] = static () => new AnswerDialog(),
        [DialogType.DailyGiftWheel] = static () => new DailySignGiftWheelDialog(),
        [DialogType.DailySignHelp] = static () => new DailySignHelpDialog(),
        [DialogType.ActivityReward] = static () => new ActivitysRewardDialog(),
        [DialogType.ActivityHelpDialog] = static () => new ActivitysHelpDialog(),
        [DialogType.SelectHowToPlayDialog] = static () => new SelectHowToPlay(),
        [DialogType.HowtoPlay] = static () => new HowToPlayDialog("The game", Theme.Green, HowToPlayPages.Words),
        [DialogType.SpecialLevelDialog] = static () => new HowToPlayDialog("Special levels", Theme.Gold, HowToPlayPages.SpecialLevels),
        [DialogType.BonusWordDialog] = static () => new HowToPlayDialog("Bonus words", Theme.Coral, HowToPlayPages.BonusWords),
        [DialogType.HowToPlayGoodScoreDialog] = static () => new HowToPlayDialog("Points", Theme.Blue, HowToPlayPages.Points),
    };
}

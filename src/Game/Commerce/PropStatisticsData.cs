namespace Quillet.Game;

/// <summary>Counts the hints and coins that the player receives and uses, and reports them.</summary>
public sealed class PropStatisticsData : IData
{
    /// <summary>Where the player gets hints and coins from. Reports contain these names.</summary>
    public enum RewardLocation
    {
        bonus_word, bonus_word_new, piggybank_free, piggybank_buy, coin_word, daily_sign, daily_game_win, daily_game_catch, butterfly_box,
        sub_world, fb_login, fb_invite, fb_rank, rate, input_email, code_exchange, bestowal, activity_coin, activity_level, activity_comb,
        activity_ranksend, activity_rankreward, activity_event, daily_quest, quest, buy, back_game, natureRecovery, coinRecovery,
        coinRebirth, game_rewarded_ad, wrong_word_ad, game_shop_ad, bonusword_ad, butterfly_game_ad, butterfly_buylife_ad, subworld_ad,
        lackcoin_ad, piggy_bank_ad, halloween_reward, halloween_buylife_ad, halloween_game_ad, ad_unknown, GuidReward, GuidUse, Wrong3TV,
        holiday_natureRecovery, holiday_coinRecovery, holiday_coinRebirth, tournament, EventsQuests, vezeridoraze_box, vezeridoraze_pigy,
        bee_ad, Tile_ad, Tile,
    }

    /// <summary>What hints and coins are used for.</summary>
    public enum ConsumeLocation { hint1, hint2, hint3, butterfly_life, butterfly_move }

    private const string RewardKey = "prop_statistics_reward";
    private const string ConsumeKey = "prop_statistics_consume";

    /// <summary>Raised when the player has received hints or coins. <see cref="RewardOnce"/> contains how many.</summary>
    public event Action<RewardLocation>? Rewarded;

    /// <summary>Raised when the player has used hints or coins. <see cref="ConsumeOnce"/> contains how many.</summary>
    public event Action<ConsumeLocation>? Consumed;

    /// <summary>The level whose totals are in <see cref="RewardInGame"/> and <see cref="ConsumeInGame"/>.</summary>
    private int countedLevel = -1;

    // What the player has received and used since the installation
    public PropData Reward { get; private set; } = new();
    public PropData Consume { get; private set; } = new();

    // What the player has received and used in the current level
    public PropData RewardInGame { get; private set; } = new();
    public PropData ConsumeInGame { get; private set; } = new();

    // What was added by the last call of AddReward or AddConsume
    public PropData RewardOnce { get; private set; } = new();
    public PropData ConsumeOnce { get; private set; } = new();

    public void Initilize()
    {
        Reward = UPlayerPrefs.GetObject<PropData>(RewardKey, new());
        Consume = UPlayerPrefs.GetObject<PropData>(ConsumeKey, new());
    }

    /// <summary>Counts hints and coins that the player has received, and reports them.</summary>
    /// <param name="isInGame">1 if the player received them in a level, otherwise 0.</param>
    /// <param name="purchase">The purchase that contained them. It is reported, but not counted.</param>
    public void AddReward(RewardLocation location, int normalHints = 0, int specificHints = 0, int multiHints = 0, int coins = 0,
        int isInGame = 0, int level = 0, Purchase purchase = default)
    {
        RewardOnce = new();
        if ((normalHints, specificHints, multiHints, coins) == (0, 0, 0, 0)) return;
        if (isInGame != 0)
        {
            if (TryBeginLevel(level)) RewardInGame = new();
            RewardInGame.Add(normalHints, specificHints, multiHints, coins);
        }
        RewardOnce.Add(normalHints, specificHints, multiHints, coins);
        Reward.Add(normalHints, specificHints, multiHints, coins);
        UPlayerPrefs.SetObject(RewardKey, Reward);
        Rewarded?.Invoke(location);
        if (location is RewardLocation.butterfly_buylife_ad or RewardLocation.Tile_ad or RewardLocation.Tile) return;
        BQAnalyReport.Output(purchase.Lives, rebirths: 0, normalHints, specificHints, multiHints, coins, $"{location}",
            purchase.Item ?? "", purchase.Money ?? "", purchase.PayType ?? "", isInGame);
    }

    /// <summary>Counts hints and coins that the player has used, and reports them.</summary>
    /// <param name="isInGame">1 if the player used them in a level, otherwise 0.</param>
    public void AddConsume(ConsumeLocation location, int normalHints, int specificHints, int multiHints, int coins, int isInGame, int level)
    {
        if (isInGame != 0)
        {
            if (TryBeginLevel(level)) ConsumeInGame = new();
            ConsumeInGame.Add(normalHints, specificHints, multiHints, coins);
        }
        ConsumeOnce = new();
        ConsumeOnce.Add(normalHints, specificHints, multiHints, coins);
        Consume.Add(normalHints, specificHints, multiHints, coins);
        UPlayerPrefs.SetObject(ConsumeKey, Consume);
        Consumed?.Invoke(location);
        if (coins > 0) BQAnalyReport.CoinConsumeNew(coins, GetReportName(location));
        ReportDataManager.Consume(ConsumeOnce.FullPriceOfHints);
    }

    /// <summary>Whether the player has received any hints in the current level. Coins don't count.</summary>
    public bool IsRewardInGame() => RewardInGame.FullPriceOfHints > 0;

    /// <summary>Whether the player has used any hints in the current level. Coins don't count.</summary>
    public bool IsConsumeInGame() => ConsumeInGame.FullPriceOfHints > 0;

    /// <summary>Resets the numbers of hints and coins that were received and used in the current level.</summary>
    public void ResetInGameData()
    {
        RewardInGame = new();
        ConsumeInGame = new();
    }

    /// <summary>Sets the level whose totals are counted. Returns false if it was already this level.</summary>
    private bool TryBeginLevel(int level)
    {
        if (level == countedLevel) return false;
        countedLevel = level;
        return true;
    }

    private static string GetReportName(ConsumeLocation location) => location switch
    {
        ConsumeLocation.hint1 => Const.NormalHintCostCoin,
        ConsumeLocation.hint2 => Const.SpecificHintCostCoin,
        ConsumeLocation.hint3 => Const.MultiHintCostCoin,
        ConsumeLocation.butterfly_life => Lives.Current.SpendingReportName,
        ConsumeLocation.butterfly_move => ButterflyMode.CurrentOrDefault.MovesReportNames.Spending,
        _ => "",
    };
}

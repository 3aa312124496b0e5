namespace Quillet.Game;

/// <summary>
/// The part of the win dialog that pays coins. They are stored before the dialog opens, so that the player gets them exactly once, however the dialog
/// ends.
/// </summary>
public partial class NewWinDialog
{
    /// <summary>Coins that the player hasn't received yet: for bonus words, and from the gift at the end of a sub-world.</summary>
    private int wordCoins, subWorldCoins;

    /// <summary>
    /// Stores the coins for winning the newest level: one for each bonus word, and the gift at the end of a sub-world. The dialog pays them later. Call
    /// this in the same frame in which the next level is unlocked, so that a crash can't separate the two.
    /// </summary>
    public virtual void AddPendingCoins()
    {
        var bonusWords = LevelMaster.Instance.gamePtr.Parts.BonusWords;
        wordCoins = bonusWords?.BonusRewardCount ?? 0;
        bonusWords?.ClearExtraWords();
        subWorldCoins = isSubWorldLastLevel ? Const.SUBLEVEL_REWARD : 0;
        AddPending(wordCoins, PropStatisticsData.RewardLocation.bonus_word_new);
        AddPending(subWorldCoins, PropStatisticsData.RewardLocation.sub_world);
    }

    private void PayWords() => Pay(ref wordCoins);
    private void PaySubWorld() => Pay(ref subWorldCoins);

    private static void AddPending(int coins, PropStatisticsData.RewardLocation location)
    {
        Data.CurrencyData.AddPending(coins);
        Data.PropStatisticsData.AddReward(location, normalHints: 0, specificHints: 0, multiHints: 0, coins, isInGame: 1, Data.LevelData.CurrentAbsLevel);
    }

    private static void Pay(ref int pendingCoins)
    {
        var coins = pendingCoins;
        pendingCoins = 0;
        if (coins > 0) Data.CurrencyData.CreditPending(coins);
    }

    /// <summary>Lets a coin fly to the coin balance, unless the player has skipped the animations.</summary>
    private void FlyCoin(Node source, float duration)
    {
        if (!IsSkipping)
            RubyFly.Send(flyLayer, source.WorldPosition, RubyBalance.Find("CoinPos")!.WorldPosition, duration);
    }

    /// <summary>Lets the coins for bonus words fly to the coin balance, while their number counts down.</summary>
    private IEnumerator<Wait> PayWordCoins()
    {
        var count = wordCoins;
        var countdown = BonusText.TweenValue(count, 0, seconds: 1, value => BonusText.SetNumber((int)MathF.Ceiling(value))).Ease(Ease.Linear);
        AddSkippable(countdown.Then(() => m_bonusBackAni.Play(WordsPaidClip)));

        var coinInterval = CoinStartSpread / count;
        var coinFlights = new Sequence(this);
        for (var i = 0; i < count; i++)
            coinFlights.Insert(coinInterval * i, () => FlyCoin(BonusText, CoinFlightDuration));
        yield return WaitSkippable(coinFlights.AppendInterval(coinInterval));
        PayWords();
        yield return Pause(0.2f);
    }

    /// <summary>Lets the coins from the gift fly to the coin balance, then opens the map.</summary>
    private void CollectGift()
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        ReportDataManager.SubWorldWinDialogClickNext(VideoButton.Active);
        IsSkipping = false;
        StartCoroutine(PayGiftAndLeave());
    }

    private IEnumerator<Wait> PayGiftAndLeave()
    {
        const int visibleCoins = 5;
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, true, true);
        for (var i = 0; i < visibleCoins; i++)
        {
            FlyCoin(Gift.Coins, GiftFlightDuration);
            yield return Pause(0.06f + 0.01f * i);
        }
        PaySubWorld();
        yield return Pause(GiftFlightDuration);
        UploadSave();
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, false, false);
        Data.ProcessData.Show13UserGuid = true;
        GoToMap();
    }
}

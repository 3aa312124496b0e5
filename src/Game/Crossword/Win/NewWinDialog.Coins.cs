namespace Quillet.Game;

/// <summary>The part of the win dialog that pays coins: for bonus words, and from the gift at the end of a sub-world.</summary>
public partial class NewWinDialog
{
    private readonly WinCoins wordCoins = new(PropStatisticsData.RewardLocation.bonus_word_new);
    private readonly WinCoins giftCoins = new(PropStatisticsData.RewardLocation.sub_world);

    /// <summary>Stores the coins for winning the newest level. The dialog pays them later.</summary>
    public virtual void AddPendingCoins()
    {
        var bonusWords = LevelMaster.Instance.gamePtr.Parts.BonusWords;
        var bonusWordCount = bonusWords?.BonusRewardCount ?? 0;
        bonusWords?.ClearExtraWords();
        wordCoins.Store(bonusWordCount);
        giftCoins.Store(isSubWorldLastLevel ? Const.SUBLEVEL_REWARD : 0);
    }

    /// <summary>Lets a coin fly to the coin balance, unless the player has skipped the animations.</summary>
    private void FlyCoin(Node source, float duration)
    {
        if (!IsSkipping)
            RubyFly.Send(flyLayer, source.WorldPosition, RubyBalance.Find(CoinBalance.CoinName)!.WorldPosition, duration);
    }

    /// <summary>Lets the coins for bonus words fly to the coin balance, while their number counts down.</summary>
    private IEnumerator<Wait> PayWordCoins()
    {
        var count = wordCoins.Pending;
        var countdown = BonusText.TweenValue(count, 0, seconds: 1, value => BonusText.SetNumber((int)MathF.Ceiling(value))).Ease(Ease.Linear);
        AddSkippable(countdown.Then(() => m_bonusBackAni.Play(WordsPaidClip)));

        var coinInterval = CoinStartSpread / count;
        var coinFlights = new Sequence(this);
        for (var i = 0; i < count; i++)
            coinFlights.Insert(coinInterval * i, () => FlyCoin(BonusText, CoinFlightDuration));
        yield return WaitSkippable(coinFlights.AppendInterval(coinInterval));
        wordCoins.Pay();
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
        giftCoins.Pay();
        yield return Pause(GiftFlightDuration);
        UploadSave();
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, false, false);
        ArrivalPopups.MustWait = true;
        GoToMap();
    }
}

namespace Quillet.Game;

/// <summary>The coins of a win. They are owed before the party begins, so that no way out of it loses them or pays them twice.</summary>
public partial class NewWinDialog
{
    private int wordCoins, subWorldCoins;

    /// <summary>
    /// Promises what the newest level's win brings, in the same moment in which the player moves on: a coin for each bonus
    /// word and, at the end of a sub-world, its gift.
    /// </summary>
    public virtual void AddPendingCoins()
    {
        var words = LevelMaster.instance.gamePtr.ExtraWordController;
        wordCoins = words?.BonusRewardCount ?? 0;
        words?.ClearExtraWords();
        subWorldCoins = isSubWorldLastLevel ? Const.SUBLEVEL_REWARD : 0;
        Owe(wordCoins, PropStatisticsData.RewardLocation.bonus_word_new);
        Owe(subWorldCoins, PropStatisticsData.RewardLocation.sub_world);
    }

    private void PayAll()
    {
        PayWords();
        PaySubWorld();
    }

    private void PayWords() => Pay(ref wordCoins);
    private void PaySubWorld() => Pay(ref subWorldCoins);

    private static void Owe(int coins, PropStatisticsData.RewardLocation location)
    {
        Data.CurrencyData.AddPending(coins);
        Data.PropStatisticsData.AddReward(location, 0, 0, 0, coins, isInGame: 1, Data.LevelData.CurrentAbsLevel);
    }

    private static void Pay(ref int coins)
    {
        var count = coins;
        coins = 0;
        if (count > 0) Data.CurrencyData.CreditPending(count);
    }

    private void SendCoin(Node from, float seconds)
    {
        if (!IsSkipping) RubyFly.Send(flying, from.WorldPosition, RubyBalance.Find("CoinPos")!.WorldPosition, seconds);
    }

    private IEnumerator<Wait> SendWordCoins()
    {
        var count = wordCoins;
        Play(BonusText.TweenValue(count, 0, 1, value => BonusText.SetNumber((int)MathF.Ceiling(value)))
            .Ease(Ease.Linear).Then(() => m_bonusBackAni.Play(WordsPaid)));
        var launch = new Sequence(this);
        for (var i = 0; i < count; i++) launch.Insert(m_totalTime / count * i, () => SendCoin(BonusText, m_coinDuration));
        yield return PlayAndWait(launch.AppendInterval(m_totalTime / count));
        PayWords();
        yield return Pause(0.2f);
    }

    /// <summary>The gift's coins fly to the balance, then the map opens.</summary>
    private void Collect()
    {
        Sound.instance?.PlayButton(Sound.Button.Default);
        ReportDataManager.SubWorldWinDialogClickNext(VideoButton.Active);
        IsSkipping = false;
        StartCoroutine(CollectGift());
    }

    private IEnumerator<Wait> CollectGift()
    {
        const int coins = 5;
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, true, true);
        for (var i = 0; i < coins; i++)
        {
            SendCoin(m_subworldCoin, GiftFlight);
            yield return Pause(0.06f + 0.01f * i);
        }
        PaySubWorld();
        yield return Pause(GiftFlight);
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
        EventDispatcher.TriggerEvent(GlobalEvents.RubyBalanceSet, false, false);
        Data.ProcessData.Show13UserGuid = true;
        GoToMap();
    }
}

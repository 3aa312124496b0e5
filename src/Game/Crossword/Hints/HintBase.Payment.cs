namespace Quillet.Game;

// Pays for the hint: with one that the player owns, or with coins.
public abstract partial class HintBase
{
    /// <summary>The <see cref="BusinessData.PlayerTag"/> of players who have never bought anything.</summary>
    private const string FreePlayerTag = "user_free";

    /// <summary>The hint's number in reports, counted from 1.</summary>
    private int Number => (int)kind + 1;

    // These enums contain the hints in the same order as PropType.
    private StoreDialog.OpenSource ShopSource => StoreDialog.OpenSource.NormalHint + (int)kind;
    private Const.EventQuestType QuestType => Const.EventQuestType.USE_HINT1 + (int)kind;
    private PropStatisticsData.ConsumeLocation StatisticsLocation => (PropStatisticsData.ConsumeLocation)kind;

    protected bool CanPay => Stock.Count > 0 || Data.CurrencyData.CurrentBalance >= Stock.Price;

    /// <summary>
    /// Pays with one of the player's hints, or with coins if there is none. Returns false and changes nothing if the player has too few coins.
    /// </summary>
    /// <param name="coins">The price in coins; 0 if one of the player's hints was used.</param>
    protected bool Pay(out HintPayType payType, out int coins)
    {
        payType = GetPayType();
        var isFree = payType == HintPayType.FREE;
        coins = isFree ? 0 : Stock.Price;
        if (isFree) TakeFreeHint();
        else if (!Data.CurrencyData.DebitBalance(coins)) return false;

        CountUse(coins);
        // In reports, an additional 1 before the hint's number means that the player already had the hint.
        if (isFree) ReportUse($"hint1{Number}", Stock.FreeUseValue, percent: 100);
        else OnBought(coins);
        CheckRemainCount();
        return true;
    }

    /// <summary>Takes one of the hints that the player owns.</summary>
    protected virtual void TakeFreeHint() => Stock.Count--;

    /// <summary>Reports that the hint was used, together with the progress of the level.</summary>
    /// <param name="type">The name in reports for the kind of hint and the way of payment.</param>
    /// <param name="value">The value of the hint, in coins.</param>
    /// <param name="percent">The price that was paid, as a share of the list price.</param>
    protected void ReportUse(string type, int value, int percent) =>
        BQAnalyReport.HintConsumeNew(Board.GetCheckoutSchedule(), value, type, Board.GetButterflySchedule(), percent);

    /// <summary>Opens the shop because the player has too few coins. Players who have never bought anything may see a special offer instead.</summary>
    protected void ShowNotEnoughCoins()
    {
        CPlayerPrefs.SetBool("shop_open_hint", true);
        Sound.Instance?.PlayButton(Sound.Button.Default);
        ReportDataManager.FirstNoCoin();
        var dialogs = DialogController.Instance;
        if (Data.BusinessData.PlayerTag == FreePlayerTag) CommandBinder.DispatchBinding(GameEvent.SalePopup);
        if (dialogs is { Current: not OfferDialog }) StoreDialog.Open(ShopSource);
        Toast.Instance?.ShowMessage("Not enough coins", position: ToastPositionEnum.Top, fontSize: 26);
    }

    private HintPayType GetPayType()
    {
        if (Stock.Count > 0) return HintPayType.FREE;
        return Stock.IsOnSale ? HintPayType.SALE : HintPayType.COSTCOINS;
    }

    /// <summary>Counts the use of this hint for reports, quests and the player's statistics.</summary>
    private void CountUse(int coins)
    {
        ReportDataManager.UseHint(Number);
        AppFacade.Instance.GetEventQuestManager.OrNull()?.AddItemNum(QuestType, 1);
        Data.PropStatisticsData.AddConsume(StatisticsLocation,
            CountOf(PropType.normalHint), CountOf(PropType.specificHint), CountOf(PropType.multiHint),
            coins, isInGame: 1, Data.LevelData.CurrentAbsLevel);

        int CountOf(PropType type) => type == kind ? 1 : 0;
    }

    private void OnBought(int price)
    {
        PlayMode.Current.OnCoinsSpent(price);
        var listPrice = Stock.ListPrice;
        ReportUse($"hint{Number}", price, percent: listPrice == 0 ? 0 : price * 100 / listPrice);
        ReportDataManager.BuyHint(Number);
    }
}

namespace Quillet.Game;

/// <summary>Shows the present offer when it is due.</summary>
public sealed class SalePopupCommand : ICommand
{
    private static DataManager Player => AppFacade.Instance.GetDataManager;

    public object? Data { get; set; }

    /// <summary>
    /// Whether it is due: at the level from which it is offered, and later after every so many levels that were won today; so many
    /// times a day at most, and only while there is something left to buy.
    /// </summary>
    public static bool IsShowPromoteDlg()
    {
        if (DataManager.Offer is not { IsOn: true, Item: not null } offer || !IsLeft(offer)) return false;
        var (level, won) = (Player.LevelData.CurrentAbsUnlockLevel, Player.PlayerData.CompleteLevelPerDay);
        if (Player.ShopData.PromotePopupTimesPerDay >= offer.PN) return false;
        return level == offer.FPL || (won != 0 && offer.PL != 0 && won % offer.PL == 0);
    }

    public void Execute()
    {
        if (IsShowPromoteDlg()) ShowPromotionDialog(DataManager.Offer!);
    }

    public void ShowPromotionDialog(RepGiftData offer)
    {
        if (DialogController.instance is not { } dialogs) return;
        dialogs.ShowDialog(offer.Type == RepGiftData.Sale ? DialogType.SaleActivityPopDialog : DialogType.PromoteLargeDialog);
        Player.ShopData.PromotePopupTimesPerDay++;
    }

    private static bool IsLeft(RepGiftData offer) => offer.Type == RepGiftData.Sale ? Player.SaleActivityData.CanPopup : !offer.BuyStatus;
}

namespace Quillet.Game;

/// <summary>Shows the present offer when it is due.</summary>
public sealed class SalePopupCommand : ICommand
{
    object? ICommand.Data { get; set; }

    /// <summary>
    /// Whether it is due: at the level from which it is offered, and later after every so many levels that were won today; so many
    /// times a day at most, and only while there is something left to buy.
    /// </summary>
    public static bool IsShowPromoteDlg()
    {
        if (DataManager.Offer is not { IsAvailable: true, Item: not null } offer || !IsLeft(offer)) return false;
        var (level, won) = (Data.LevelData.CurrentAbsUnlockLevel, Data.PlayerData.CompleteLevelPerDay);
        if (Data.ShopData.PromotePopupTimesPerDay >= offer.PN) return false;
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
        Data.ShopData.PromotePopupTimesPerDay++;
    }

    private static bool IsLeft(RepGiftData offer) => offer.Type == RepGiftData.Sale ? Data.SaleActivityData.CanPopup : !offer.BuyStatus;
}

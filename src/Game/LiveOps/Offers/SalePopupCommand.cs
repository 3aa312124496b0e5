namespace Quillet.Game;

/// <summary>Opens the dialog of the server's present offer if it is due.</summary>
public sealed class SalePopupCommand : ICommand
{
    object? ICommand.Argument { get; set; }

    /// <summary>
    /// Returns whether the offer is due: at its first level (<c>FPL</c>), and then after every few wins of a day (<c>PL</c>). It opens only a few times a
    /// day (<c>PN</c>), and not if the player has bought everything.
    /// </summary>
    public static bool IsShowPromoteDlg()
    {
        if (DataManager.Offer is not { IsAvailable: true, Item: not null } offer || !CanBuy(offer)) return false;
        if (Data.ShopData.PromotePopupTimesPerDay >= offer.PN) return false;
        if (Data.LevelData.CurrentAbsUnlockLevel == offer.FPL) return true;
        var winsToday = Data.PlayerData.CompleteLevelPerDay;
        return winsToday != 0 && offer.PL != 0 && winsToday % offer.PL == 0;
    }

    public void Execute()
    {
        if (IsShowPromoteDlg()) ShowOffer(DataManager.Offer!);
    }

    private static void ShowOffer(RepGiftData offer)
    {
        if (DialogController.Instance is not { } dialogs) return;
        dialogs.ShowDialog(offer.Type == RepGiftData.Sale ? DialogType.SaleActivityPopDialog : DialogType.PromoteLargeDialog);
        Data.ShopData.PromotePopupTimesPerDay++;
    }

    private static bool CanBuy(RepGiftData offer) => offer.Type == RepGiftData.Sale ? Data.SaleActivityData.CanPopup : !offer.BuyStatus;
}

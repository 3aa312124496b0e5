namespace Quillet.Game;

/// <summary>Opens the dialog with the server's present offer, if it is time to show it.</summary>
public sealed class SalePopupCommand : ICommand
{
    object? ICommand.Argument { get; set; }

    /// <summary>
    /// Returns whether it is time to show the server's offer. The offer opens at the level <c>FPL</c>, and each time the player has won another <c>PL</c>
    /// levels. It opens at most <c>PN</c> times a day. Ads ask this too, so that both don't open together.
    /// </summary>
    public static bool IsShowPromoteDlg()
    {
        if (DataManager.Offer is not { IsAvailable: true, Item: not null } offer || !CanBuy(offer)) return false;
        if (Data.ShopData.PromotePopupTimesPerDay >= offer.PN) return false;
        if (Data.LevelData.CurrentAbsUnlockLevel == offer.FPL) return true;
        var wins = Data.PlayerData.CompleteLevelPerDay;
        return wins != 0 && offer.PL != 0 && wins % offer.PL == 0;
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

    private static bool CanBuy(RepGiftData offer) =>
        offer.Type == RepGiftData.Sale ? Data.SaleActivityData.CanPopup : !offer.BuyStatus;
}

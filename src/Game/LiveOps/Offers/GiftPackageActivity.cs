namespace Quillet.Game;

/// <summary>
/// The dialog with the packs that the shop offers for a few days. If it was opened for a certain pack, it shows that one first.
/// </summary>
public sealed class GiftPackageActivity : PromoteDialog
{
    private static readonly string[] PackNames = ["Little", "Lovely", "Grand"];

    protected override string Title => "Gift days";
    protected override Tone Tone => Theme.Coral;

    protected override int InitialPackIndex
    {
        get
        {
            var index = Packs.ToList().FindIndex(pack => pack.Item == dialogData.Item);
            return Math.Max(index, 0);
        }
    }

    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>Returns the pack that the player can buy now, or null if there is none.</summary>
    public static IapItem? GetActiveItem()
    {
        if (Store?.GetActivePackage() is not { IsInTime: true } item) return null;
        return Store.HasReachedFirstOffer() ? item : null;
    }

    /// <summary>Returns whether the dialog may open by itself. It doesn't if another offer has already opened today.</summary>
    public static bool IsDue() => GetActiveItem() is not null && Data.ShopData.PromotePopupTimesPerDay == 0;

    public static void ShowPopup()
    {
        Data.ShopData.PromotePopupTimesPerDay++;
        Open();
    }

    /// <summary>Opens the dialog with the packs, or tells the player that the offer is over.</summary>
    public static void Open()
    {
        if (GetActiveItem() is not { } item)
        {
            Toast.Instance?.ShowMessage(EndedMessage);
            return;
        }
        var data = new DialogData(item.Coins, item);
        DialogController.Instance?.ShowDialog(DialogType.GiftPackageActivityDialog, DialogShow.REPLACE_CURRENT, data);
    }

    protected override Node? CreateView()
    {
        var card = base.CreateView();
        card?.Add(new HelpButton(ShowHelp) { Position = (18, -24), IgnoresLayout = true });
        return card;
    }

    /// <summary>After a purchase, offers the next pack as soon as the player has closed the confirmation.</summary>
    protected override void ShowSuccess(IapItem item)
    {
        base.ShowSuccess(item);
        DialogController.Instance?.Current?.onDialogClosed += static _ =>
        {
            if (GetActiveItem() is not null) Open();
        };
    }

    protected override IEnumerable<Pack> CreatePacks()
    {
        if (Store is null) return [];
        return Store.GetIapItemsForDifferentType((int)IapType.e_GiftPackageActivities)
            .Where(static item => item.IsInTime)
            .Take(PackNames.Length)
            .Select(static (item, i) => new Pack(item, $"shop/pack-{i + 1}", PackNames[i], item.isPurchaserSucceed));
    }

    /// <summary>Closes the dialog when the offer ends. Unlike a click on the close button, this doesn't count as declining the offer.</summary>
    protected override void OnUpdate()
    {
        if (SecondsLeft == 0 && !IsBusy) Close();
    }

    private void ShowHelp() =>
        ActivitysHelpDialog.Open(Title, "For a few days these packages cost less than usual. You can buy each of them once.");
}

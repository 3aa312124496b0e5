namespace Quillet.Game;

/// <summary>Packages that the shop's catalogue offers for some days. It begins with the one that opened it.</summary>
public sealed class GiftPackageActivity : PromoteDialog
{
    private static readonly string[] names = ["Little", "Lovely", "Grand"];

    protected override string Title => "Gift days";
    protected override Tone Tone => Theme.Coral;
    protected override int InitialPackIndex => Math.Max(Packs.ToList().FindIndex(pack => pack.Item == dialogData.iapitem), 0);

    private static IapStore? Store => Data.BusinessData.ConfigData.IapStore;

    /// <summary>The package to offer now, if there is one for this player.</summary>
    public static IapItem? GetActiveItem() =>
        Store is { } store && store.GetActivePackage() is { IsInTime: true } item
        && int.TryParse(store.SpecialOfferPopupBeginLevel, out var level) && Data.LevelData.CurrentAbsUnlockLevel >= level ? item : null;

    /// <summary>Whether it may show itself: no other offer has done so today.</summary>
    public static bool IsDue() => GetActiveItem() is not null && Data.ShopData.PromotePopupTimesPerDay == 0;

    public static void ShowPopup()
    {
        Data.ShopData.PromotePopupTimesPerDay++;
        Open();
    }

    public static void Open()
    {
        if (GetActiveItem() is { } item)
        {
            var data = new DialogData(item.Coins, item);
            DialogController.instance?.ShowDialog(DialogType.GiftPackageActivityDialog, DialogShow.REPLACE_CURRENT, data);
        }
        else Toast.instance?.ShowMessage(EndedMessage);
    }

    protected override Node? CreateView()
    {
        var card = base.CreateView();
        card?.Add(new HelpButton(ClickDes) { Position = (18, -24), OutOfLayout = true });
        return card;
    }

    private void ClickDes() => ActivitysHelpDialog.Open(Title, "For a few days these packages cost less than usual. You can buy each of them once.");

    /// <summary>The next package is offered after that.</summary>
    protected override void ShowSuccess(IapItem item)
    {
        base.ShowSuccess(item);
        DialogController.instance?.current?.onDialogClosed += static _ =>
        {
            if (GetActiveItem() is not null) Open();
        };
    }

    protected override IEnumerable<Pack> CreatePacks() =>
        Store?.GetIapItemsForDifferentType((int)IapType.e_GiftPackageActivities).Where(static item => item.IsInTime)
            .Zip(names, static (item, name) => new Pack(item, $"shop/pack-{Array.IndexOf(names, name) + 1}", name, item.isPurchaserSucceed)) ?? [];

    /// <summary>When its time is over, nobody has refused it.</summary>
    protected override void OnUpdate()
    {
        if (SecondsLeft == 0 && !IsBusy) Close();
    }
}

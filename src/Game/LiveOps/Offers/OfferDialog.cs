namespace Quillet.Game;

/// <summary>A pack that an <see cref="OfferDialog"/> sells.</summary>
/// <param name="Item">The product, with its price and content.</param>
/// <param name="Name">The text of the pack's tab. Only needed if the dialog sells several packs.</param>
public sealed record Pack(IapItem Item, Picture Picture, string Name = "", bool IsBought = false);

/// <summary>
/// Base class of the dialogs that sell packs for a limited time. If there are several packs, each of them has a tab. The packs stay the same while
/// the dialog is open. If there is no pack to sell, the dialog closes at once.
/// </summary>
public abstract class OfferDialog : ShopBaseDialog
{
    /// <summary>The message that appears if the player opens an offer that is already over.</summary>
    public const string EndedMessage = "This offer is over.";

    private const float ScrollDuration = 0.5f;

    private readonly OriginalPriceLabel originalPrice = new()
    {
        TextSize = 36, Color = Theme.SoftInk, Size = (150, 50), MinTextSize = 20,
    };
    private readonly Button buyButton = new(Theme.Green, "") { Name = "Buy", Size = (300, 110) };

    /// <summary>Shows one pack at a time. The player can scroll to the other packs.</summary>
    private readonly PageScrollView pager = new() { Name = "Pages", Size = (Card.InnerWidth, PromotionItem.TotalHeight) };

    private IReadOnlyList<SaleActivityPackBtn> tabs = [];

    /// <summary>The packs that the dialog offers, in the order of their tabs.</summary>
    protected IReadOnlyList<Pack> Packs { get; private set; } = [];

    protected abstract string Title { get; }
    protected virtual Tone Tone => Theme.Purple;

    /// <summary>Seconds until the offer is over.</summary>
    protected virtual int SecondsLeft => Packs.Count > 0 ? Packs[0].Item.SecondsLeft : 0;

    protected virtual PayType PayType => PayType.promotionsale;

    /// <summary>The index of the pack that the dialog shows first.</summary>
    protected virtual int InitialPackIndex => 0;

    protected abstract IEnumerable<Pack> CreatePacks();

    protected override Node? CreateView()
    {
        Packs = [.. CreatePacks()];
        if (Packs.Count == 0) return null;
        foreach (var pack in Packs) pager.AddPage(new PromotionItem(pack, Tone));
        var card = new Card(Title, Tone)
        {
            Close = ClickClose, Spacing = 22, Children = [new CountdownDisplay(() => SecondsLeft), pager],
        };
        if (Packs.Count > 1) card.Add(CreateTabs());
        card.Add(new Row { FitWidth = true, FitHeight = true, Spacing = 16, Children = [originalPrice, buyButton] });
        buyButton.Click = BuyShownPack;
        pager.Page = InitialPackIndex;
        pager.OnPageChanged = OnPageChanged;
        OnPageChanged(InitialPackIndex);
        return card;
    }

    protected override void OnShown() => EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
    protected override void OnClosed() => EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);

    protected override bool IsOver(IapItem item) => SecondsLeft == 0;

    protected override void OnPurchaseAborted()
    {
        if (SecondsLeft == 0) Close();
    }

    private Row CreateTabs()
    {
        tabs = [.. Packs.Select((pack, index) => new SaleActivityPackBtn(pack, Tone, () => SelectPack(index)))];
        return new() { Name = "Packs", Size = (Card.InnerWidth + 40, 132), Spacing = 14, Children = [.. tabs] };
    }

    private void BuyShownPack() => Buy(Packs[pager.Page].Item, PayType, pager.Pages[pager.Page]);

    private void SelectPack(int index) => pager.PageToAnimation(index, ScrollDuration);

    private void OnPageChanged(int page)
    {
        for (var i = 0; i < tabs.Count; i++) tabs[i].Select(i == page);
        var pack = Packs[page];
        buyButton.Text = pack.IsBought ? "Bought" : pack.Item.productPrice;
        buyButton.Interactable = !pack.IsBought;
        originalPrice.Price = pack.IsBought ? "" : pack.Item.GetOriginPrice();
    }
}

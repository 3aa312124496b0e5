namespace Quillet.Game;

/// <summary>A pack as a dialog offers it.</summary>
/// <param name="Name">On its tab, where there are several.</param>
public sealed record Pack(IapItem Item, Picture Picture, string Name = "", bool IsBought = false);

/// <summary>
/// Offers a pack for a time, or some packs behind tabs. The dialog keeps what it was opened with, whatever is offered next.
/// Without a pack it closes by itself.
/// </summary>
public abstract class OfferDialog : ShopBaseDialog
{
    public const string EndedMessage = "This offer is over.";

    private readonly OriginalPriceLabel originText = new() { TextSize = 36, Color = Theme.SoftInk, Size = (150, 50), MinTextSize = 20 };
    private readonly Button buyBtn = new(Theme.Green, "") { Name = "Buy", Size = (300, 110) };
    private readonly PageScrollView pageView = new() { Name = "Pages", Size = (Card.InnerWidth, PromotionItem.TotalHeight) };
    private IReadOnlyList<SaleActivityPackBtn> packBtns = [];

    /// <summary>What is offered, from the first tab to the last.</summary>
    protected IReadOnlyList<Pack> Packs { get; private set; } = [];

    protected abstract string Title { get; }
    protected virtual Tone Tone => Theme.Purple;
    /// <summary>Seconds until the offer is over.</summary>
    protected virtual int SecondsLeft => Packs is [var first, ..] ? first.Item.SecondsLeft : 0;
    protected virtual PayType PayType => PayType.promotionsale;
    /// <summary>Which pack is shown first.</summary>
    protected virtual int InitialPackIndex => 0;

    protected abstract IEnumerable<Pack> CreatePacks();

    protected override Node? CreateView()
    {
        Packs = [.. CreatePacks()];
        if (Packs.Count == 0) return null;
        foreach (var pack in Packs) pageView.AddPage(new PromotionItem(pack, Tone));
        var card = new Card(Title, Tone) { Close = ClickClose, Spacing = 22, Children = [new CountdownDisplay(() => SecondsLeft), pageView] };
        if (Packs.Count > 1)
        {
            packBtns = [.. Packs.Select((pack, index) => new SaleActivityPackBtn(pack, Tone, () => SelectPack(index)))];
            card.Add(new Row { Name = "Packs", Size = (Card.InnerWidth + 40, 132), Spacing = 14, Children = [.. packBtns] });
        }
        card.Add(new Row { FitWidth = true, FitHeight = true, Spacing = 16, Children = [originText, buyBtn] });
        buyBtn.Click = OnClickPurchase;
        pageView.Page = InitialPackIndex;
        pageView.OnPageChanged = OnPageChanged;
        OnPageChanged(InitialPackIndex);
        return card;
    }

    protected override void ReActive() => EventDispatcher.TriggerEvent(GlobalEvents.HideBanner);
    protected override void OnClosed() => EventDispatcher.TriggerEvent(GlobalEvents.ShowBanner);

    public void OnClickPurchase() => Buy(Packs[pageView.Page].Item, PayType, pageView.Pages[pageView.Page]);

    /// <summary>From its tab.</summary>
    public void SelectPack(int index) => pageView.PageToAnimation(index, 0.5f);

    protected override bool IsOver(IapItem item) => SecondsLeft == 0;

    protected override void OnPurchaseAborted()
    {
        if (SecondsLeft == 0) Close();
    }

    private void OnPageChanged(int page)
    {
        for (var i = 0; i < packBtns.Count; i++) packBtns[i].Select(i == page);
        var (item, _, _, bought) = Packs[page];
        (buyBtn.Text, buyBtn.Interactable) = (bought ? "Bought" : item.productPrice, !bought);
        originText.Price = bought ? "" : item.GetOriginPrice();
    }
}

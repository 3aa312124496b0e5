namespace Quillet.Game;

/// <summary>The dialog of the sale, with a tab for each of its three packs.</summary>
public class SaleActivityDetailDialog : OfferDialog
{
    protected static SaleActivityData Sale => Data.SaleActivityData;

    protected override string Title => "Big sale";
    protected override int InitialPackIndex => Sale.TargetPackIndex;

    protected override IEnumerable<Pack> CreatePacks() =>
        (DataManager.ActivatyGiftData ?? []).Where(static offer => offer.Item is not null).OrderBy(static offer => offer.Tab)
            .Select(static offer => new Pack(offer.Item!, $"shop/pack-{offer.Tab + 1}", offer.Name, offer.BuyStatus));
}

/// <summary>The dialog of the sale when it opens by itself. It offers only one of the three packs.</summary>
public sealed class SaleActivityPopDialog : SaleActivityDetailDialog
{
    protected override int InitialPackIndex => 0;

    protected override IEnumerable<Pack> CreatePacks() => base.CreatePacks().Skip(Sale.TargetPackIndex).Take(1);
}

namespace Quillet.Game;

/// <summary>The sale of three packs, each behind its tab.</summary>
public class SaleActivityDetailDialog : OfferDialog
{
    protected static SaleActivityData Sale => Data.SaleActivityData;

    protected override string Title => "Big sale";
    protected override int First => Sale.TargetPackIndex;

    protected override IEnumerable<Pack> Find() =>
        (DataManager.ActivatyGiftData ?? []).Where(static offer => offer.Item is not null).OrderBy(static offer => offer.Tab)
            .Select(static offer => new Pack(offer.Item!, $"shop/pack-{offer.Tab + 1}", offer.Name, offer.BuyStatus));
}

/// <summary>Shows itself, with the one pack of the sale that the player should see next.</summary>
public sealed class SaleActivityPopDialog : SaleActivityDetailDialog
{
    protected override int First => 0;

    protected override IEnumerable<Pack> Find() => base.Find().Skip(Sale.TargetPackIndex).Take(1);
}

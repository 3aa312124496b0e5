namespace Quillet.Game;

/// <summary>The sale of three packs, each behind its tab.</summary>
public class SaleActivityDetailDialog : OfferDialog
{
    protected static SaleActivityData Sale => Data.SaleActivityData;

    protected override string Title => "Big sale";
    protected override int InitialPackIndex => Sale.TargetPackIndex;

    protected override IEnumerable<Pack> CreatePacks() =>
        (DataManager.ActivatyGiftData ?? []).Where(static offer => offer.Item is not null).OrderBy(static offer => offer.Tab)
            .Select(static offer => new Pack(offer.Item!, $"shop/pack-{offer.Tab + 1}", offer.Name, offer.BuyStatus));
}

/// <summary>Shows itself, with the one pack of the sale that the player should see next.</summary>
public sealed class SaleActivityPopDialog : SaleActivityDetailDialog
{
    protected override int InitialPackIndex => 0;

    protected override IEnumerable<Pack> CreatePacks() => base.CreatePacks().Skip(Sale.TargetPackIndex).Take(1);
}

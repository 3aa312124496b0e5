namespace Quillet.Tests;

/// <summary>The player's belongings when this object is created: everything that can be bought, and the offers that are left in the shop.</summary>
internal sealed record Belongings
{
    public int Coins { get; init; } = Player.CurrencyData.CurrentBalance;
    public int NormalHints { get; init; } = Player.SkillData.NormalHintRemainCount;
    public int SpecificHints { get; init; } = Player.SkillData.SpecificHintRemainCount;
    public int MultiHints { get; init; } = Player.SkillData.MultiHintRemainCount;

    /// <summary>The price of a multi hint in the current price list, and in the list of the first versions.</summary>
    public (int, int) MultiHintPrices { get; init; } = (Player.SkillData[PropType.multiHint].EconomyPrice, Player.SkillData[PropType.multiHint].LegacyPrice);

    public bool HasRemovedAds { get; init; } = Player.PlayerData.IsRemoveAd;
    public bool IsSubscriber { get; init; } = Player.PlayerData.IsSubscription;

    /// <summary>The ids of the shop's products, without those for coins alone, which can be bought again and again.</summary>
    public string Offers { get; init; } = string.Join(' ', ShopList.GetItems(Player.BusinessData.ConfigData.IapStore!)
        .Where(static item => item.Type != IapType.e_Normal).Select(static item => item.productId.Replace("quillet.", "")));

    private static DataManager Player => AppFacade.Instance.GetDataManager;
}

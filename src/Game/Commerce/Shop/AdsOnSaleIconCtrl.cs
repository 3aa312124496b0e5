namespace Quillet.Game;

/// <summary>
/// On the coins that open the shop. Once an ad has come by itself, those of the map say after some levels that there is a way to play
/// without, until the shop is opened.
/// </summary>
public sealed class AdsOnSaleIconCtrl : Component
{
    private readonly Button saleIcon = new() { Name = "NoAds", Anchor = Anchor.Bottom, Position = (-6, -9), Scale = (0.85f, 0.85f), Active = false };

    /// <summary>Whether this is where it may be said.</summary>
    public bool CanShowIcon { get; init; }

    /// <summary>A level has begun.</summary>
    public static void UpdateSaleSlogan() => Stage.World.FindDeep<AdsOnSaleIconCtrl>()?.Look();

    protected override void OnCreate()
    {
        var text = new Badge("No ads?") { Anchor = Anchor.Center, Position = Vec2.Zero };
        saleIcon.Size = text.Size;
        saleIcon.Add(text);
        Node.Add(saleIcon);
    }

    protected override void OnStart()
    {
        var coins = Get<Button>()!;
        coins.Click += OnClickStore;
        // It hangs out of the coins, where a click wouldn't reach them.
        saleIcon.Click = coins.Press;
        Look();
    }

    private void Look()
    {
        var shop = Data.ShopData;
        var every = int.TryParse(Data.BusinessData.ConfigData.IapStore?.SaleSloganShowLevel, out var levels) ? levels : 0;
        if (every != 0 && PlayMode.Current is { IsLevelOpen: true }
            && Data.LevelData.CurrentAbsLevel % every == 0 && !Data.PlayerData.IsRemoveAd)
        {
            shop.ShowNoAdsSale = true;
        }
        saleIcon.Active = CanShowIcon && Data.AdData.HasSeenInterstitial && every != 0 && shop.ShowNoAdsSale && !Data.PlayerData.IsRemoveAd;
    }

    private void OnClickStore()
    {
        Data.ShopData.ShowNoAdsSale = false;
        saleIcon.Active = false;
    }
}

namespace Quillet.Game;

/// <summary>
/// Shows a "No ads?" badge on the coin balance. Clicking it opens the shop. The badge appears after certain levels, once the player has seen a
/// full-screen ad. It stays until the player opens the shop.
/// </summary>
public sealed class AdsOnSaleIconCtrl : Component
{
    private readonly Button badge = new() { Name = "NoAds", Anchor = Anchor.Bottom, Position = (-6, -9), Scale = (0.85f, 0.85f), Active = false };

    /// <summary>Whether this coin balance may show the badge.</summary>
    public bool CanShowIcon { get; init; }

    /// <summary>Updates the "No ads?" badge when a level has started.</summary>
    public static void UpdateSaleSlogan() => Stage.World.FindDeep<AdsOnSaleIconCtrl>()?.UpdateBadge();

    protected override void OnCreate()
    {
        var text = new Badge("No ads?") { Anchor = Anchor.Center, Position = Vec2.Zero };
        badge.Size = text.Size;
        badge.Add(text);
        Node.Add(badge);
    }

    protected override void OnStart()
    {
        var coins = Get<Button>()!;
        coins.Click += OnShopClick;
        // The badge extends beyond the coin button, so clicks on it are passed on to that button.
        badge.Click = coins.Press;
        UpdateBadge();
    }

    private void UpdateBadge()
    {
        var shop = Data.ShopData;
        var levelInterval = int.TryParse(Data.BusinessData.ConfigData.IapStore?.SaleSloganShowLevel, out var levels) ? levels : 0;
        if (levelInterval == 0 || Data.PlayerData.IsRemoveAd)
        {
            badge.Active = false;
            return;
        }
        if (PlayMode.Current is { IsLevelOpen: true } && Data.LevelData.CurrentAbsLevel % levelInterval == 0) shop.ShowNoAdsSale = true;
        badge.Active = CanShowIcon && Data.AdData.HasSeenInterstitial && shop.ShowNoAdsSale;
    }

    private void OnShopClick()
    {
        Data.ShopData.ShowNoAdsSale = false;
        badge.Active = false;
    }
}

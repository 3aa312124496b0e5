using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Offers that the game doesn't show at present, with the buttons that open them.</summary>
internal static class OfferExamples
{
    /// <summary>In seconds.</summary>
    private const float OfferDuration = 20;

    /// <summary>An offer in a level. Its button disappears when the offer expires.</summary>
    public static Node CreateLevelOffer()
    {
        LoadPlayerData();
        // The shop doesn't know this product, so an attempt to buy it shows that the offer has expired.
        var pack = new IapItem
        {
            productPrice = "$1.99", productCoins = "600", curHintProduct = new() { productNormalHint = "7", productMultiHint = "1" }, Offer = new(),
        };
        var buttonTimer = new ButtonLevelOnSale();
        var overlay = new SceneOverlay();
        var button = new Button(Purple, "Special offer")
        {
            Y = -420, Click = () => overlay.Dialogs.Open(new LevelOnSaleDialog(pack)), Components = [buttonTimer],
        };
        return new Node
        {
            Anchor = Anchor.Fill, Children = [button, overlay],
            Components = [new CallOnStart(() =>
            {
                button.Press();
                buttonTimer.After(OfferDuration, buttonTimer.OnClockComplete);
            })],
        };
    }

    /// <summary>The button to remove ads. It is only shown to players who haven't bought anything yet.</summary>
    public static Node CreateNoAdsButton()
    {
        LoadPlayerData();
        return new Button(Coral, "No ads") { Components = [new ButtonNoAds()] };
    }

    public static Node CreateHalfPriceHints()
    {
        LoadPlayerData();
        return OverlayExamples.CreateDialogPage(static () => new HalfHintDialog { _halfHintTime = TimeSpan.FromHours(2) });
    }

    /// <summary>Adds the texts and the player's data, which these dialogs need. Otherwise the start of the game does that.</summary>
    public static void LoadPlayerData()
    {
        ToolExamples.LoadTexts();
        AppFacade.Instance.AddManager<DataManager>(ManagerName.DataManager);
    }
}

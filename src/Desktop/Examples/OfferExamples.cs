using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows special offers that players can't see at present, with the buttons that open them.</summary>
internal static class OfferExamples
{
    /// <summary>How long the offer is valid, in seconds.</summary>
    private const float OfferDuration = 20;

    /// <summary>Shows an offer that appears in a level. Its button disappears when the offer expires.</summary>
    public static Node CreateLevelOffer()
    {
        LoadPlayerData();
        // An invented product. The shop doesn't know it, so trying to buy it shows the message that the offer has expired.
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

    /// <summary>Shows the button to remove ads. The game only shows the button to players who haven't bought anything yet.</summary>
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

    /// <summary>Loads the texts and the player's data, which the dialogs need. In the real game, they are loaded when the game starts.</summary>
    public static void LoadPlayerData()
    {
        ToolExamples.LoadTexts();
        AppFacade.Instance.AddManager<DataManager>(ManagerName.DataManager);
    }
}

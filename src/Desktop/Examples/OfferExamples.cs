using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Offers that the game keeps ready and makes nowhere now, with the buttons that lead to them.</summary>
internal static class OfferExamples
{
    private const float Lasts = 20;

    /// <summary>Its button goes when its time is over.</summary>
    public static Node InALevel()
    {
        AddPlayer();
        // No shop stands behind it, so whoever wants to buy hears that the offer is over.
        var pack = new IapItem
        {
            productPrice = "$1.99", productCoins = "600", curHintProduct = new() { productNormalHint = "7", productMultiHint = "1" }, Offer = new(),
        };
        var ending = new ButtonLevelOnSale();
        var overlay = new SceneOverlay();
        var button = new Button(Purple, "Special offer") { Y = -420, Click = () => overlay.Dialogs.Open(new LevelOnSaleDialog(pack)), Components = [ending] };
        return new Node
        {
            Anchor = Anchor.Fill, Children = [button, overlay],
            Components = [new CallOnStart(() =>
            {
                button.Press();
                ending.After(Lasts, ending.OnClockComplete);
            })],
        };
    }

    /// <summary>The button is there for who hasn't bought anything yet.</summary>
    public static Node NoAds()
    {
        AddPlayer();
        return new Button(Coral, "No ads") { Components = [new ButtonNoAds()] };
    }

    public static Node HalfHints()
    {
        AddPlayer();
        return FrameExamples.Open(static () => new HalfHintDialog { _halfHintTime = TimeSpan.FromHours(2) });
    }

    public static void AddPlayer()
    {
        ToolExamples.AddTexts();
        AppFacade.Instance.AddManager<DataManager>(ManagerName.DataManager);
    }
}

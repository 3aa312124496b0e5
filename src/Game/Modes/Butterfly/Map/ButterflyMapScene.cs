/*
 * Creates the widgets of the map, hands them to a ButterflyMapNewController and arranges them in
 * one tree of nodes. The pages are empty here: when the controller starts, it adds a garden for
 * each unlocked index, fills in the title and page number, and blocks input until the arrival
 * animation ends.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Builds the map of the gardens, which has a page for each garden.</summary>
public static class ButterflyMapScene
{
    /// <summary>
    /// FlowerBed keeps flowers away from the pager with its own constants, PagerTop and PagerLeft,
    /// so moving the pager means adjusting them too.
    /// </summary>
    private const float PagerY = 66;

    public static Node Build()
    {
        var title = new Caption("", Theme.Heading, Theme.Blue) { Name = "Garden", Y = -66, Anchor = Top };
        var pages = new PageScrollView { Name = "Pages", Anchor = Fill };
        var back = CreateBackButton();
        var previous = CreatePagerButton("Previous", "ui/arrow-left", -1);
        var next = CreatePagerButton("Next", "ui/arrow-right", 1);
        var number = new Label("Number") { TextSize = 36, Color = Theme.Ink, Size = (116, 50), MinTextSize = Theme.Small };
        var mask = new Node("Mask") { Anchor = Fill, Touchable = true };
        var controller = new ButterflyMapNewController
        {
            pageView = pages,
            prevBtn = previous,
            nextBtn = next,
            Title = title,
            subworldText = number,
            BackBtn = back,
            Mask = mask,
        };
        // The controller requires the buttons when it is created, so their click handlers can only
        // be set afterwards.
        previous.Click = controller.ClickPrev;
        next.Click = controller.ClickNext;
        back.Click = controller.QuitButterFly;
        // The content just fits the width: the number reaches 58 to each side of the middle, the
        // buttons span 59 to 137, and the panel ends at 140.
        var pager = new Panel("Pager")
        {
            Picture = "ui/box-40", Color = "#fffaf0", Size = (280, 84), Anchor = Bottom, Y = PagerY, Touchable = true,
            Children = [number, previous, next],
        };
        var frame = new Node("Frame") { Anchor = Fill, Children = [new MapGround("gardens/land"), pages, pager] };
        // Only the frame is handed to this layout, so the title, balance, lives and back button
        // are not among its objects.
        var bannerLayout = new AdjustPlaceScene { Objects = [frame], IsBannerAllowed = AppFacade.Instance.GetAdManager.IsButterflyBannerAvailable };
        return new Node("Gardens")
        {
            Children = [
                new Canvas("Ground")
                {
                    // The order matters: the mask must follow what it covers. The back button
                    // comes after it, so the controller disables that button separately.
                    Children = [
                        frame,
                        title,
                        CreateBalance(),
                        LifeComponent.Create(),
                        mask,
                        back,
                    ],
                    Components = [controller, bannerLayout],
                },
                new SceneOverlay(),
            ],
        };
    }

    /// <summary>Creates the button that leads back to the main map.</summary>
    public static Button CreateBackButton() => new()
    {
        Name = "Back", Picture = Theme.Blue.Square, Icon = "ui/home", IconSize = 46, Size = (92, 92), Anchor = TopLeft, Position = (66, -66),
    };

    public static Node CreateBalance()
    {
        // The offset counts from the top right corner, where the surrounding node is anchored.
        var balance = CoinBalance.CreateShopButton();
        balance.Position = CoinBalance.CornerOffset;
        return new Node("Balance") { Anchor = TopRight, Children = [balance] };
    }

    /// <param name="side">-1 for the left button, 1 for the right button.</param>
    private static Button CreatePagerButton(string name, Picture icon, int side) =>
        new() { Name = name, Picture = Theme.Purple.Round, Icon = icon, IconSize = 36, Size = (78, 78), X = side * 98 };
}

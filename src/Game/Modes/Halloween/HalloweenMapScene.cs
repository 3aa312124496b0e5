/*
 * Builds the node tree of the event's map in one call; HalloweenMode hands Build over as its
 * MapFactory. The parts that change later (road, title, mask, back button) are created first,
 * because the same instances go both into the tree and to the HalloweenMapController, which runs
 * as a component of the canvas.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Builds the map of the Halloween event, which shows a road to the witch's house.</summary>
public static class HalloweenMapScene
{
    public static Node Build()
    {
        var back = ButterflyMapScene.CreateBackButton();
        var help = new Button
        {
            Name = "Help", Picture = Theme.Purple.Round, Icon = "ui/question", IconSize = 46, Size = (96, 96),
            Anchor = BottomRight, Position = (-84, 90),
        };
        var title = new Caption("", Theme.Heading, Theme.Purple) { Name = "Title", Y = -66, Anchor = Top };
        var mask = new Node("Mask") { Anchor = Fill, Touchable = true };
        var road = new HalloweenRoad();
        var controller = new HalloweenMapController { Road = road, BackBtn = back, Title = title, Mask = mask };
        back.Click = controller.QuitToMap;
        help.Click = static () => DialogController.Instance?.Open(HalloweenHelpDialog.CreateLossPage());
        var frame = new Node("Frame") { Anchor = Fill, Children = [new MapGround("halloween/land"), road, help] };
        // Only the frame is handed over, so the land, road and help button are in the layout's
        // list, but the title, balance and back button aren't.
        var bannerLayout = new AdjustPlaceScene { Objects = [frame], IsBannerAllowed = AppFacade.Instance.GetAdManager.IsHalloweenBannerAvailable };
        return new Node("Halloween")
        {
            Children = [
                new Canvas("Ground")
                {
                    // The order matters: the touchable mask fills the canvas and comes after the
                    // road and help button, but before the back button, so that it doesn't cover
                    // the latter.
                    Children = [
                        frame, title,
                        ButterflyMapScene.CreateBalance(),
                        LifeComponent.Create(),
                        new CountdownDisplay(static () => Data.BigActivitysdata.SecondsLeft) { Anchor = TopRight, Position = (-136, -140) },
                        mask, back,
                    ],
                    Components = [controller, bannerLayout],
                },
                new SceneOverlay(),
            ],
        };
    }
}

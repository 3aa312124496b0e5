/*
 * Assembles the node tree of the map screen: the map with its own camera, then a canvas with the
 * buttons and displays around it. The click blocker and the progress bar are created first,
 * because they are children of the canvas while the map's controller holds references to the same
 * two instances.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game.Postcards;

/// <summary>Builds the scene with the postcard event's map, its buttons and its progress bar.</summary>
public static class GoldPigMapScene
{
    public static Node Build()
    {
        // Its place among the canvas children matters: it comes after the refresh button, but
        // before the clock, the balance and the back button.
        var clickBlocker = new Node("Mask") { Anchor = Fill, Touchable = true };
        // The constructor already reads the pig counts, so the event's data must be available
        // before the scene is built.
        var pigProgress = new GoldPigTitleProgress { Anchor = TopLeft, Position = (304, -66) };
        return new Node("Journey")
        {
            Children = [
                CreateMap(clickBlocker, pigProgress),
                new Canvas("Around")
                {
                    Children = [
                        new TopShade("#06203a55"),
                        CreateRefreshButton(),
                        clickBlocker,
                        CreateClock(),
                        pigProgress,
                        CreateBalance(),
                        GoldPigMapBackBtn.Create(),
                    ],
                },
                new SceneOverlay(),
            ],
        };
    }

    private static LongMap.TouchArea CreateMap(Node clickBlocker, GoldPigTitleProgress pigProgress)
    {
        // The shift sets a single bit, which limits this camera to the map's layer.
        var camera = new Camera("MapCamera") { LayerMask = 1 << LongMap.Layer, DrawOrder = -1 };
        var content = new Node("Lands");
        var plane = GoldPigMapPlane.Create();
        // The plane calculates in canvas units. This scale turns its circle radius of 112 into 112
        // / CanvasUnitsPerWorldUnit in the world, so positions given to the plane must be in
        // canvas units too.
        var planeLayer = new Node("Sky") { Scale = Vec2.One / LongMap.CanvasUnitsPerWorldUnit, Children = [plane] };
        var controller = new GoldPigMapController
        {
            mapCamera = camera,
            Content = content,
            Plane = plane.Get<GoldPigMapPlane>()!,
            pigProgress = pigProgress,
            mainMask = clickBlocker,
        };
        return new("JourneyMap") { Children = [camera, content, planeLayer], Components = [controller] };
    }

    private static Node CreateRefreshButton()
    {
        var button = ButtonRefreshMap.Create();
        button.Anchor = BottomRight;
        button.Position = (-74, 84);
        return button;
    }

    /// <summary>Creates the display of the time until the postcard event ends. It looks like a button, but can't be clicked.</summary>
    private static SideButton CreateClock()
    {
        var clock = new SideButton("ui/icon-hourglass", "")
        {
            Name = "Clock", Anchor = TopLeft, Position = (83, -196), IgnoresPointer = true,
        };
        // Added after the button exists, because the callback writes the seconds to that button.
        clock.AddComponent(new CountDown(static () => Data.GoldpigData.RemainSeconds, seconds => clock.SecondsLeft = seconds));
        return clock;
    }

    private static Node CreateBalance()
    {
        var balance = CoinBalance.CreateShopButton();
        balance.Position = CoinBalance.CornerOffset;
        return new("Balance") { Anchor = TopRight, Children = [balance] };
    }
}

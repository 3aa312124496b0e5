/*
 * Builds a card with one screen for each MyCanvasType and a row of buttons that switch between
 * them. Each screen's node carries a MyCanvas, and the controller holds the same canvases in an
 * array, so a button only has to pass its type to ShowCanvas. A second controller receives the
 * coins, the points and the gear button, which lie outside the screens.
 */
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows a scene that switches between several full screens. The labels at the top slide in and out with their screen.</summary>
internal static class CanvasExample
{
    public static Node Create()
    {
        // The enum value of a screen is its index here, so the values must stay within 0 to 3.
        // Adding another screen type needs another canvas, or building the page fails with an
        // index out of range.
        MyCanvas[] canvases = [new(), new(), new(), new()];
        var controller = new MyCanvasController { baseCanvas = canvases };
        var coins = new Caption("200", Heading, Gold);
        var points = new Caption("1,200 points", Small, Green);
        var gear = new Button { Picture = Blue.Round, Icon = "ui/icon-gear", Size = (90, 90), Anchor = Anchor.TopLeft, Position = (70, -70) };
        var screenTypes = Enum.GetValues<MyCanvasType>();
        var page = new Panel
        {
            Picture = "ui/card-plain", Size = (620, 800),
            Children = [
                .. screenTypes.Select(type => CreateScreen(type, canvases[(int)type])),
                gear,
                new Node { Anchor = Anchor.TopRight, Position = (-90, -60), Children = [coins] },
                new Node { Anchor = Anchor.Top, Y = -60, Children = [points] },
                new Row
                {
                    Anchor = Anchor.Bottom, Y = 80, Spacing = 12, FitWidth = true,
                    Children = [.. screenTypes.Select(type => new Button(Green, GetTitle(type))
                    {
                        Size = (132, 76), Click = () => controller.ShowCanvas(type, atOnce: false),
                    })],
                },
            ],
            Components = [controller, new TogetherCanvasController { rubyBalanceTrans = coins, scoreTrans = points, ButtonSetting = gear }],
        };
        // All screens are created with an alpha of 0, so the first one has to be shown explicitly.
        // This happens once the page holds the canvases and both controllers, and without the
        // transition that the buttons ask for.
        controller.ShowCanvas(MyCanvasType.Home, atOnce: true);
        return page;
    }

    private static Node CreateScreen(MyCanvasType type, MyCanvas canvas) => new()
    {
        Alpha = 0,
        Components = [canvas],
        Children = [
            new Panel { Picture = GetIcon(type), Size = (220, 220), Y = 60 },
            new Caption(GetTitle(type), Title, Blue) { Y = -120 },
        ],
    };

    /// <summary>
    /// Only MapWorld gets a title of its own; the others use their enum name, such as "Daily".
    /// </summary>
    private static string GetTitle(MyCanvasType type) => type == MyCanvasType.MapWorld ? "Map" : $"{type}";

    /// <summary>
    /// Types without a case of their own, such as MapWorld, get the trophy.
    /// </summary>
    private static Picture GetIcon(MyCanvasType type) => type switch
    {
        MyCanvasType.Home => "ui/icon-star",
        MyCanvasType.Game => "ui/icon-hint",
        MyCanvasType.Daily => "ui/icon-gift",
        _ => "ui/icon-trophy",
    };
}

/*
 * Checks that components which move, scale or pad nodes follow the shape of the screen, and a
 * banner that comes and goes. A test first sets the screen size, then hands a node and its
 * component to Add, and compares the resulting layout with fixed numbers. The size has to come
 * first, because Add plays a frame before it returns the component.
 */
namespace Quillet.Tests;

/// <summary>Components that adapt the layout to the shape of the screen.</summary>
public class ScreenFitTests : StageTest
{
    private static T Add<T>(Node node, T component) where T : Component
    {
        node.AddComponent(component);
        Stage.World.Add(node);
        PlayFrame();
        return component;
    }

    /// <summary>
    /// The ratio of height to width separates 1000 x 1600 (1.6, Pad) from 1000 x 1850 (1.85,
    /// Normal). It is not all that counts: 1080 x 2340 and 1242 x 2688 are both close to 2.17, but
    /// differ in type.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, ScreenType.Normal, 0, 40)]
    [InlineData(1536, 2048, ScreenType.Pad, 10, 10)]
    [InlineData(1000, 1600, ScreenType.Pad, 10, 10)]
    [InlineData(1000, 1850, ScreenType.Normal, 0, 40)]
    [InlineData(1080, 2340, ScreenType.FullScree, 20, 50)]
    [InlineData(1242, 2688, ScreenType.SomeiOSDevice, 30, 30)]
    public void LayoutDependsOnTheScreenAndTheBanner(int width, int height, ScreenType type, float offset, float offsetWithBanner)
    {
        static ScreenFit MoveUp(float distance) => new(new ScreenFitChild(ScreenFitValue.Position, (0, distance)));
        Stage.Screen.Resize((width, height));
        // There is no fit for a Normal screen without a banner, so the node stays at 5 there until
        // the banner lifts it to 45.
        var fit = Add(new Node { Y = 5 }, new UIFit
        {
            pad = MoveUp(10), padBanner = MoveUp(10), fullscreen = MoveUp(20), fullscreenBanner = MoveUp(50),
            someiOSDevice = MoveUp(30), someiOSDeviceBanner = MoveUp(30),
            normalBanner = new(new(ScreenFitValue.Position, (0, 40)), new(ScreenFitValue.Scale, (2, 2))), m_HasBannerConfig = true,
        });
        Assert.Equal(type, UIFit.GetScreenType());
        Assert.Equal(5 + offset, fit.Node.Y);

        EventDispatcher.TriggerEvent(GlobalEvents.BannerAppeared);
        Assert.Equal(5 + offsetWithBanner, fit.Node.Y);
        EventDispatcher.TriggerEvent(GlobalEvents.BannerDisaAppeared);
        Assert.Equal(5 + offset, fit.Node.Y);
        // The Normal banner fit also doubles the scale, so hiding the banner has to undo more than
        // the move.
        Assert.Equal(Vec2.One, fit.Node.Scale);
    }

    /// <summary>
    /// The limit is a ratio of 2, which 2160 / 1080 just reaches and 2159 / 1080 just misses.
    /// </summary>
    [Theory]
    [InlineData(2159, 0, 0)]
    [InlineData(2160, -110, 102)]
    public void ElementsKeepADistanceFromTheEdgesOfTallScreens(int height, float top, float bottom)
    {
        Stage.Screen.Resize((1080, height));
        Assert.Equal(top, Add(new Node(), new IPhoneXAdapter()).Node.Y);
        Assert.Equal(bottom, Add(new Node(), new IPhoneXAdapter { IsAtBottom = true }).Node.Y);
        var row = new Row();
        // A Row stays where it is and takes the distance as bottom padding instead.
        Add(row, new IPhoneXAdapter { IsAtBottom = true });
        Assert.Equal(0f, row.Y);
        Assert.Equal(bottom, row.Padding.Bottom);
    }

    [Fact]
    public void NotchMovesElementsOfAllScenes()
    {
        Stage.Screen.Resize((1125, 2436));
        Node hint = new(), top = new(), settingsButton = new(), mapButtons = new();
        var guide = Stage.World.Add(new Node { Size = (100, 200), Y = -50 });
        var cover = Stage.World.Add(new Node());
        Add(new Node(), new IphoneXScaler { Hint = hint, TopNodes = [top] });
        Add(new Node(), new LoginSceneAdapt { SettingsButton = settingsButton });
        Add(new Node(), new MapSceneAdapt { MapButtons = mapButtons });
        Add(new Node(), new PlaySceneAdapt { Content = cover, Tutorial = guide });
        Assert.Equal(120f, hint.Y);
        Assert.Equal(-50f, top.Y);
        Assert.Equal(-50f, settingsButton.Y);
        Assert.Equal(-50f, mapButtons.Y);
        // The upper edge was 50 above the anchor, and has moved down to it. The lower edge stays 150 below.
        Assert.Equal(150f, guide.Height);
        // The new centre lies halfway between the edges at 0 and -150.
        Assert.Equal(-75f, guide.Y);
    }
}

namespace Quillet.Tests;

/// <summary>What moves on screens of other shapes.</summary>
public class ScreenFitTests : StageTest
{
    private static T Add<T>(Node node, T component) where T : Component
    {
        node.AddComponent(component);
        Stage.World.Add(node);
        PlayFrame();
        return component;
    }

    [Theory]
    [InlineData(1080, 1920, ScreenType.Normal, 0, 40)]
    [InlineData(1536, 2048, ScreenType.Pad, 10, 10)]
    [InlineData(1000, 1600, ScreenType.Pad, 10, 10)]
    [InlineData(1000, 1850, ScreenType.Normal, 0, 40)]
    [InlineData(1080, 2340, ScreenType.FullScree, 20, 50)]
    [InlineData(1242, 2688, ScreenType.SomeiOSDevice, 30, 30)]
    public void ALayoutFollowsTheScreenAndTheBanner(int width, int height, ScreenType type, float without, float with)
    {
        static ScreenFit Up(float by) => new(new ScreenFitChild(ScreenFitValue.localposition, (0, by)));
        Stage.Screen.Resize((width, height));
        var fit = Add(new Node { Y = 5 }, new UIFit
        {
            pad = Up(10), padBanner = Up(10), fullscreen = Up(20), fullscreenBanner = Up(50), someiOSDevice = Up(30), someiOSDeviceBanner = Up(30),
            normalBanner = new(new(ScreenFitValue.localposition, (0, 40)), new(ScreenFitValue.scale, (2, 2))), m_HasBannerConfig = true,
        });
        Assert.Equal((type, 5 + without), (UIFit.GetScreenType(), fit.Node.Y));
        EventDispatcher.TriggerEvent(GlobalEvents.BannerAppeared);
        Assert.Equal(5 + with, fit.Node.Y);
        EventDispatcher.TriggerEvent(GlobalEvents.BannerDisaAppeared);
        Assert.Equal((5 + without, Vec2.One), (fit.Node.Y, fit.Node.Scale));
    }

    [Theory]
    [InlineData(2159, 0, 0)]
    [InlineData(2160, -110, 102)]
    public void WhatLiesAtAnEdgeKeepsAwayFromItOnLongScreens(int height, float top, float bottom)
    {
        Stage.Screen.Resize((1080, height));
        Assert.Equal(top, Add(new Node(), new IPhoneXAdapter()).Node.Y);
        Assert.Equal(bottom, Add(new Node(), new IPhoneXAdapter { bottom = true }).Node.Y);
        var row = new Row();
        Add(row, new IPhoneXAdapter { bottom = true });
        Assert.Equal((0f, bottom), (row.Y, row.Padding.Bottom));
    }

    [Fact]
    public void ANotchMovesThePiecesOfALevelAndOfTheTitle()
    {
        Stage.Screen.Resize((1125, 2436));
        var (hint, up, gear, door) = (new Node(), new Node(), new Node(), new Node());
        var (guide, cover) = (Stage.World.Add(new Node { Size = (100, 200), Y = -50 }), Stage.World.Add(new Node()));
        Add(new Node(), new IphoneXScaler { hint = hint, uptrans = [up] });
        Add(new Node(), new LoginSceneAdapt { settingButtonTransform = gear });
        Add(new Node(), new MapSceneAdapt { MapButtonList = door });
        Add(new Node(), new PlaySceneAdapt { adjustUI = cover, userGuid = guide });
        Assert.Equal((120f, -50f, -50f, -50f), (hint.Y, up.Y, gear.Y, door.Y));
        // Its upper edge was 50 over its anchor, its lower one 150 below.
        Assert.Equal((150f, -75f), (guide.Height, guide.Y));
    }
}

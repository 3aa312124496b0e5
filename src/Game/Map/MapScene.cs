using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Builds the scene with the map and the controls around it.</summary>
public static class MapScene
{
    /// <summary>The upper end of the buttons at both sides, relative to the upper edge of the screen. In canvas units.</summary>
    private const float ColumnTop = -122;

    // The buttons at both sides of the map, from top to bottom. Each hides itself while its feature isn't available. There is only room for four
    // visible buttons on each side, so the buttons of Halloween and of the postcards replace that of the gardens.
    private static readonly IReadOnlyList<Func<Node>> LeftButtons =
    [
        DailyItem.Create, ButterflyEnter.Create, HalloweenEnter.Create, GoldPigEnterBtn.Create, WeekendRankEnter.Create, UITileGameEntrance.Create,
    ];

    private static readonly IReadOnlyList<Func<Node>> RightButtons =
        [EventQuestWindow.Create, DailyGiftButton.Create, OffersButton.Create, MapPiggyBankButton.Create];

    public static Node Build()
    {
        var land = MapLand.Create();
        var sidebar = MapSidebar.Create();
        var title = new Caption("", 36, Theme.Blue) { Name = "WorldName", Size = (300, 50), MinTextSize = 20 };
        var coins = CreateBalance();
        var settings = CreateSettingsButton();
        var left = CreateColumn(TopLeft, 83, LeftButtons);
        var right = CreateColumn(TopRight, -83, RightButtons);
        var tabs = sidebar.Get<MapSidebar>()!.CreateTabBar();
        var backButton = ButtonRefreshMap.Create();
        backButton.Position = (-74, TabBar.BarHeight + 64);
        var activities = new MapActivityCanvas();

        // From back to front: the ground, then the road with scenery, levels and signs (MapWorld), then the horizon, buttons and panels.
        // What decorates the land belongs into MapWorld, behind the levels.
        return new Node("Map")
        {
            Children = [
                // The camera with the lowest order draws first, so the landscape appears behind the road.
                new Camera("LandCamera") { LayerMask = 1 << MapLand.Layer, DrawOrder = -2 },
                new Canvas("Ground") { Children = [land] },
                MapWorld.Create(),
                new Canvas("Around")
                {
                    Children = [
                        land.Get<MapLand>()!.CreateHorizon(),
                        new TopShade("#06203a55"),
                        new Node("Title") { Anchor = Top, Y = -66, Children = [title] },
                        settings, left, right,
                        new Node("Back") { Anchor = BottomRight, Children = [backButton] },
                        sidebar,
                        tabs,
                        coins,
                        new Node("Activities") { Anchor = Fill, Components = [activities] },
                    ],
                    Components = [
                        new MapSlideButton { mapActivityCanvas = activities },
                        new MapView { WorldName = title, RubyBalanceTrans = coins, SlideAniList = [settings, left, right] },
                        new SubWorldAnnouncer(),
                        new AdjustMapUI { Objects = [tabs, backButton] },
                    ],
                },
                new SceneOverlay(),
            ],
        };
    }

    private static Node CreateBalance()
    {
        var balance = CoinBalance.CreateShopButton(advertisesNoAds: true);
        balance.Position = CoinBalance.CornerOffset;
        return new Node("Balance") { Anchor = TopRight, Children = [balance] };
    }

    private static Node CreateSettingsButton()
    {
        var button = new Button
        {
            Name = "SettingsButton", Picture = Theme.Blue.Square, Icon = "ui/gear", Size = (92, 92), Position = (66, -66),
            Click = static () => StaticUI.Instance.ShowSetting(show: true, immediate: false),
        };
        return new Node("Settings") { Anchor = TopLeft, Children = [button] };
    }

    private static Node CreateColumn(Anchor anchor, float x, IReadOnlyList<Func<Node>> buttonFactories)
    {
        var column = new Column { Pivot = (0.5f, 1), FitWidth = true, FitHeight = true, Position = (x, ColumnTop) };
        foreach (var createButton in buttonFactories) column.Add(createButton());
        return new Node("SideButtons") { Anchor = anchor, Children = [column] };
    }
}

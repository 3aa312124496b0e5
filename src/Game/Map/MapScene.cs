using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The map and all that stands around it.</summary>
public static class MapScene
{
    // The doors at both sides, from above, four at most at a time. A feature that has one adds it here; while there is nothing behind it, it
    // hides itself. The nights and the journey have theirs in the place of the gardens'.
    private static readonly IReadOnlyList<Func<Node>>
        Left = [DailyItem.Create, ButterflyEnter.Create, HalloweenEnter.Create, GoldPigEnterBtn.Create, WeekendRankEnter.Create, UITileGameEntrance.Create],
        Right = [EventQuestWindow.Create, DailyGiftButton.Create, OffersButton.Create, MapPiggyBankButton.Create];

    private const float First = -122;

    public static Node Build()
    {
        var land = MapLand.Create();
        var bar = MapSidebar.Create();
        var title = new Caption("", 36, Theme.Blue) { Name = "WorldName", Size = (300, 50), MinTextSize = 20 };
        var balance = CoinBalance.CreateShopButton(tellsOfAds: true);
        balance.Position = CoinBalance.CornerOffset;
        var coins = new Node("Balance") { Anchor = TopRight, Children = [balance] };
        var settings = new Button
        {
            Name = "SettingsButton", Picture = Theme.Blue.Square, Icon = "ui/gear", Size = (92, 92), Position = (66, -66),
            Click = static () => StaticUI.Instance.ShowSetting(true, false),
        };
        var gear = new Node("Settings") { Anchor = TopLeft, Children = [settings] };
        var (left, right) = (Column(TopLeft, 83, Left), Column(TopRight, -83, Right));
        var tabs = bar.Get<MapSidebar>()!.CreateTabBar();
        var back = ButtonRefreshMap.Create();
        back.Position = (-74, TabBar.BarHeight + 64);
        var corner = new Node("Back") { Anchor = BottomRight, Children = [back] };

        var activities = new MapActivityCanvas();

        var scene = new Node("Map")
        {
            Children = [
                // Behind the road.
                new Camera("LandCamera") { LayerMask = 1 << MapLand.Layer, Order = -2 },
                new Canvas("Ground") { Children = [land] },
                MapWorld.Create(),
                new Canvas("Around")
                {
                    Children = [
                        land.Get<MapLand>()!.CreateHorizon(),
                        new TopShade("#06203a55"),
                        new Node("Title") { Anchor = Top, Y = -66, Children = [title] },
                        gear, left, right,
                        corner,
                        bar,
                        tabs,
                        coins,
                        new Node("Activities") { Anchor = Fill, Components = [activities] },
                    ],
                    Components = [
                        new MapSlideButton { mapActivityCanvas = activities },
                        new MapView { WorldName = title, RubyBalanceTrans = coins, SlideAniList = [gear, left, right] },
                        new AdjustMapUI { objects = [tabs, back] },
                    ],
                },
                new SceneOverlay(),
            ],
        };
        return scene;
    }

    private static Node Column(Anchor anchor, float x, IReadOnlyList<Func<Node>> doors)
    {
        var column = new Column { Pivot = (0.5f, 1), FitWidth = true, FitHeight = true, Position = (x, First) };
        foreach (var make in doors) column.Add(make());
        return new Node("Doors") { Anchor = anchor, Children = [column] };
    }
}

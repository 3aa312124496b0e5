using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The map and all that stands around it.</summary>
public static class MapScene
{
    /// <summary>The doors at both sides, from above. A feature that has one adds it here; while there is nothing behind it, it hides itself.</summary>
    private static readonly IReadOnlyList<Func<Node>> Left = [DailyItem.Make, UITileGameEntrance.Make, ButterflyEnter.Make, WeekendRankEnter.Make, MapPiggyBankButton.Make],
        Right = [EventQuestWindow.Make, DailyGiftButton.Make, SaleActivityBtn.Make, ShopLimitSaleButton.Make, ShopSubscriptionActivityItem.Make];

    private const float First = -186, Between = 128;

    public static Node Build()
    {
        var land = MapLand.Make();
        var bar = MapSidebar.Make();
        var title = new Caption("", 36, Theme.Blue) { Name = "WorldName", Size = (300, 50), BestFitFrom = 20 };
        var balance = CoinBalance.MakeDoor();
        balance.Position = CoinBalance.Corner;
        var coins = new Node("Balance") { Anchor = TopRight, Children = [balance] };
        var settings = new Button
        {
            Name = "SettingsButton", Picture = Theme.Blue.Square, Icon = "ui/gear", Size = (92, 92), Position = (66, -66),
            Click = static () => StaticUI.Instance.ShowSetting(true, false),
        };
        var gear = new Node("Settings") { Anchor = TopLeft, Children = [settings] };
        var (left, right) = (Column(TopLeft, 83, Left), Column(TopRight, -83, Right));
        var tabs = bar.Get<MapSidebar>()!.MakeButtons();
        tabs.Pivot = (0, 0);
        tabs.Position = (16, 22);
        var lower = new Node("Tabs") { Anchor = BottomLeft, Children = [tabs] };
        var back = ButtonRefreshMap.Make();
        back.Position = (-74, 80);
        var corner = new Node("Back") { Anchor = BottomRight, Children = [back] };

        var activities = new MapActivityCanvas();

        var scene = new Node("Map")
        {
            Children = [
                // Behind the road.
                new Camera("LandCamera") { Layers = 1 << MapLand.Layer, Order = -2 },
                new Canvas("Ground") { Children = [land] },
                MapWorld.Make(),
                new Canvas("Around")
                {
                    Children = [
                        land.Get<MapLand>()!.MakeHorizon(),
                        new Panel("Shade") { Picture = "ui/shade-top", Color = "#06203a55", Anchor = TopRow, Height = 190, Y = -95 },
                        new Node("Title") { Anchor = Top, Y = -66, Children = [title] },
                        gear, left, right, lower,
                        corner,
                        bar,
                        coins,
                        new Node("Activities") { Anchor = Fill, Components = [activities] },
                    ],
                    Components = [
                        new MapSlideButton { mapActivityCanvas = activities },
                        new MapView { WorldName = title, RubyBalanceTrans = coins, SlideAniList = [gear, left, right, lower] }, new AdjustMapUI { objects = [tabs, back] }],
                },
                new SceneOverlay(),
            ],
        };
        return scene;
    }

    private static Node Column(Anchor anchor, float x, IReadOnlyList<Func<Node>> doors)
    {
        var column = new Column { Pivot = (0.5f, 1), FitWidth = true, FitHeight = true, Spacing = 16, Position = (x, First + Between / 2) };
        foreach (var make in doors) column.Add(make());
        return new Node("Doors") { Anchor = anchor, Children = [column] };
    }
}

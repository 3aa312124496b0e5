using static Quillet.Engine.Anchor;

namespace Quillet.Game.Postcards;

/// <summary>The journey's map, and what stands around it.</summary>
public static class GoldPigMapScene
{
    public static Node Build()
    {
        var (camera, content) = (new Camera("MapCamera") { LayerMask = 1 << LongMap.Layer, Order = -1 }, new Node("Lands"));
        var plane = GoldPigMapPlane.Create();
        var sky = new Node("Sky") { Scale = Vec2.One / LongMap.PixelsPerUnit, Children = [plane] };
        var mask = new Node("Mask") { Anchor = Fill, Touchable = true };
        var bar = new GoldPigTitleProgress { Anchor = TopLeft, Position = (304, -66) };
        var balance = CoinBalance.CreateShopButton();
        balance.Position = CoinBalance.CornerOffset;
        var clock = new SideButton("ui/icon-hourglass", "") { Name = "Clock", Anchor = TopLeft, Position = (83, -196), TouchThrough = true };
        clock.AddComponent(new CountDown(static () => Data.GoldpigData.RemainSeconds, left => clock.SecondsLeft = left));
        var back = ButtonRefreshMap.Create();
        (back.Anchor, back.Position) = (BottomRight, (-74, 84));
        return new Node("Journey")
        {
            Children = [
                new LongMap.TouchArea("JourneyMap")
                {
                    Children = [camera, content, sky],
                    Components = [
                        new GoldPigMapController
                        {
                            mapCamera = camera, content = content, plane = plane.Get<GoldPigMapPlane>()!, pigProgress = bar, mainMask = mask,
                        },
                    ],
                },
                new Canvas("Around")
                {
                    Children = [
                        new TopShade("#06203a55"),
                        back, mask, clock, bar,
                        new Node("Balance") { Anchor = TopRight, Children = [balance] },
                        GoldPigMapBackBtn.Create(),
                    ],
                },
                new SceneOverlay(),
            ],
        };
    }
}

/// <summary>The way home. Nothing on the map stands in it, and the back key does the same.</summary>
public sealed class GoldPigMapBackBtn : Component
{
    private const float Pause = 2;

    private bool enable = true;

    public static Node Create()
    {
        var back = new GoldPigMapBackBtn();
        return new Button
        {
            Name = "Back", Picture = Theme.Blue.Square, Icon = "ui/home", Size = (92, 92), Anchor = TopLeft, Position = (66, -66),
            Click = back.QuitToMap,
            Components = [back],
        };
    }

    public void QuitToMap()
    {
        if (!enable) return;
        enable = false;
        After(Pause, () => enable = true);
        Sound.instance?.PlayButton(Sound.Button.Default);
        GoldPigMapController.QuitToMap();
    }

    protected override void OnStart() => AppFacade.Instance.GetKeyEventManager.AddBackPressListener(KeyEventManager.Priority.normal, OnBackPressed);
    protected override void OnDestroy() =>
        AppFacade.Instance.GetKeyEventManager.OrNull()?.RemoveBackPressListener(KeyEventManager.Priority.normal, OnBackPressed);

    private bool OnBackPressed()
    {
        QuitToMap();
        return true;
    }
}

using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// Where the puzzle games are played from: the islands of the journey, and around them hearts, coins, the time that is left, the
/// rules, the shop and Play. After a level the plane flies on; then a gift that is due opens, or a guide says what is new.
/// </summary>
public sealed partial class UITileGameStart : PageBase
{
    private const float BesidePlay = 278;

    private readonly JourneySky sky = JourneySky.CreateForCurrentGame();
    private readonly SideButton clock = new("ui/icon-hourglass", "") { Name = "Time", Touchable = false };
    private readonly Button startButton = new()
    {
        Name = "Play", Picture = "ui/button-play", Size = (404, 164),
        Children = [new Caption("Play", 68, Theme.Green) { Size = (360, 100), Y = 5, MinTextSize = 30 }],
    };
    private JourneyMap map = null!;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static OpenReason Reason(object? param) => (param as TileGameStartParams)?.OpenReason ?? OpenReason.None;

    /// <summary>The way out leads to the word map.</summary>
    public override void CloseButton() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);

    protected override Node CreateView()
    {
        startButton.Click = ClickStart;
        clock.AddComponent(new CountDown(static () => Hub.SecondsLeft, ShowTime));
        var home = new Button
        {
            Name = "Home", Picture = Theme.Blue.Square, Icon = "ui/home", IconSize = 46, Size = (92, 92), Position = (66, -66),
            Click = ClickClose,
        };
        var rules = new SideButton("ui/icon-book", "Rules") { Name = "Rules", Click = static () => PageManager.Instance?.OpenUI("UITileRules") };
        var shop = new UITileShopEntry("Tile_LevelMap");
        var balance = CoinBalance.CreateShopButton();
        balance.Position = CoinBalance.CornerOffset;
        // What leads on stands beside Play, where clouds cover the islands.
        (clock.Position, rules.Position, shop.Position) = ((83, -194), (-BesidePlay, 0), (BesidePlay, 0));
        var around = new ScaledWidgets(balance) { Anchor = TopRight };
        if (SideGame.Current?.ExtraMode is var (sign, name, play)) around.Add(new SideButton(sign, name) { Name = "Extra", Position = (-83, -194), Click = play });
        return new Node("Start")
        {
            Anchor = Fill,
            Children = [
                sky, map = new JourneyMap(sky), new CloudBank(330) { TouchThrough = true },
                new TopShade("#16306a66", 260),
                new ScaledWidgets(home, new UITileHeart { Position = (246, -66) }, clock) { Anchor = TopLeft },
                around,
                new ScaledWidgets(startButton, rules, shop) { Anchor = Bottom, Y = 310, Components = [new BannerAdapter()] },
            ],
        };
    }

    protected override void OnAwake() => map.Build();

    protected override void OnBeginOpen(bool pIsBack)
    {
        Music.instance?.Play(Music.Type.Tile_Popups_bgm);
        Arrive();
    }

    protected override void OnOpened(bool pIsBack) => AppFacade.Instance.GetAdManager.ShowTileBanner();
    protected override void OnBeginClose() => AppFacade.Instance.GetAdManager.HideBanner();

    protected override void RegisterEvents()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshLevelMap, refreshLevelMap);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineLevelConfig, refreshLevelMap);
    }

    protected override void UnregisterEvents()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameRefreshLevelMap, refreshLevelMap);
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameLoadOnlineLevelConfig, refreshLevelMap);
    }

    protected override void OnLateUpdate() => map.UpdateVisibleSections();

    /// <summary>The levels are others now.</summary>
    private void refreshLevelMap()
    {
        map.Build();
        Arrive();
    }

    private void Arrive()
    {
        startButton.Text = Hub.AllLevelFinished ? "Finished" : "Play";
        map.SetAirplanePosition();
        if (JourneyMap.showingLevelId != JourneyMap.needToShowLevelId) map.FlyToCurrentLevel(Greet);
        else
        {
            map.Refresh();
            Greet();
        }
    }

    private void ClickStart()
    {
        Sound.instance?.Play(Sound.Tile.Tile_Click, 1);
        Hub.EnterLevel();
    }

    private void ShowTime(int seconds) => clock.Caption = seconds > 0 ? $"{new CountDownTime(seconds)}" : "Finished";
}

using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>The start page of the puzzle games. It shows the map, and buttons for the next level, the rules and the shop.</summary>
public sealed partial class UITileGameStart : PageBase
{
    private const float SideButtonX = 278;

    private readonly JourneySky sky = JourneySky.CreateForCurrentGame();
    private readonly SideButton timeDisplay = new("ui/icon-hourglass", "") { Name = "Time", Touchable = false };
    private readonly Button startButton = new()
    {
        Name = "Play", Picture = "ui/button-play", Size = (404, 164),
        Children = [new Caption("Play", 68, Theme.Green) { Size = (360, 100), Y = 5, MinTextSize = 30 }],
    };
    private JourneyMap map = null!;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    /// <summary>Returns to the map of the word game.</summary>
    public override void CloseButton() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);

    protected override Node CreateView()
    {
        map = new JourneyMap(sky);
        return new Node("Start")
        {
            Anchor = Fill,
            Children = [
                sky,
                map,
                new CloudBank(330) { IgnoresPointer = true },
                new TopShade("#16306a66", 260),
                CreateTopLeftWidgets(),
                CreateTopRightWidgets(),
                CreateBottomWidgets(),
            ],
        };
    }

    private ScaledWidgets CreateTopLeftWidgets()
    {
        var home = new Button
        {
            Name = "Home", Picture = Theme.Blue.Square, Icon = "ui/home", IconSize = 46, Size = (92, 92), Position = (66, -66), Click = ClickClose,
        };
        var hearts = new UITileHeart { Position = (246, -66) };
        timeDisplay.Position = (83, -194);
        timeDisplay.AddComponent(new CountDown(static () => Hub.SecondsLeft, ShowTime));
        return new(home, hearts, timeDisplay) { Anchor = TopLeft };
    }

    private static ScaledWidgets CreateTopRightWidgets()
    {
        var balance = CoinBalance.CreateShopButton();
        balance.Position = CoinBalance.CornerOffset;
        var widgets = new ScaledWidgets(balance) { Anchor = TopRight };
        if (SideGame.Current?.ExtraMode is { } extraMode)
            widgets.Add(new SideButton(extraMode.Icon, extraMode.Name) { Name = "Extra", Position = (-83, -194), Click = extraMode.Play });
        return widgets;
    }

    private ScaledWidgets CreateBottomWidgets()
    {
        startButton.Click = ClickStart;
        // The buttons for the rules and the shop are to the left and the right of the play button. Clouds hide the map's islands behind them.
        var rules = new SideButton("ui/icon-book", "Rules")
        {
            Name = "Rules", X = -SideButtonX, Click = static () => PageManager.Instance?.OpenUI("UITileRules"),
        };
        var shop = new UITileShopEntry("Tile_LevelMap") { X = SideButtonX };
        return new(startButton, rules, shop) { Anchor = Bottom, Y = 310, Components = [new BannerAdapter()] };
    }

    protected override void OnAwake() => map.Build();

    protected override void OnBeginOpen(bool isReturning)
    {
        Music.Instance?.Play(Music.Type.Tile_Popups_bgm);
        ShowProgress();
    }

    protected override void OnOpened(bool isReturning) => AppFacade.Instance.GetAdManager.ShowTileBanner();
    protected override void OnBeginClose() => AppFacade.Instance.GetAdManager.HideBanner();

    protected override void RegisterEvents()
    {
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameRefreshLevelMap, RebuildMap);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameLoadOnlineLevelConfig, RebuildMap);
    }

    protected override void UnregisterEvents()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameRefreshLevelMap, RebuildMap);
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameLoadOnlineLevelConfig, RebuildMap);
    }

    protected override void OnLateUpdate() => map.UpdateVisibleSections();

    /// <summary>Builds the map again, because a new game has opened, or because the server has sent other levels.</summary>
    private void RebuildMap()
    {
        map.Build();
        ShowProgress();
    }

    /// <summary>
    /// Shows how far the player has come, and then what is due, such as a gift. If the player has reached another level since the last visit, the plane
    /// first flies there.
    /// </summary>
    private void ShowProgress()
    {
        startButton.Text = Hub.AllLevelFinished ? "Finished" : "Play";
        map.PlacePlane();
        if (JourneyMap.PlaneLevel != JourneyMap.DestinationLevel)
        {
            map.FlyToCurrentLevel(ShowPopup);
            return;
        }
        map.RefreshLevels();
        ShowPopup();
    }

    private void ClickStart()
    {
        Sound.Instance?.Play(Sound.Tile.Tile_Click, 1);
        Hub.EnterLevel();
    }

    private void ShowTime(int secondsLeft) =>
        timeDisplay.Caption = secondsLeft > 0 ? $"{new CountDownTime(secondsLeft)}" : "Finished";
}

using static Quillet.Engine.Anchor;

namespace Quillet.Game.Tiles;

/// <summary>
/// The page of all games with tiles on a board. It lays the tiles out and animates them. The <see cref="TileGameRuleBase"/> of the game in
/// play decides what happens.
/// </summary>
public sealed partial class UITileGameMain2 : LevelPage
{
    // Heights that the board leaves free: for the header, for the buttons of the helpers, and for these buttons and the tray together.
    private const float HeaderHeight = 195, PropAreaHeight = 273, TrayAreaHeight = 700;

    /// <summary>Space at both sides of the board.</summary>
    private const float SideMargin = 36;

    /// <summary>Additional space below a quilt.</summary>
    private const float QuiltBottomMargin = 26;

    // Positions above the lower edge of the screen.
    private const float PropY = 150, TrayY = 441;

    /// <summary>How far tiles that the player has taken back from the tray lie above it.</summary>
    private const float RecallOffset = 168;

    private const float PropSpacing = 270;

    /// <summary>Seconds between two tiles that fall onto the board.</summary>
    private const float DropInterval = 0.01f;

    private readonly Caption levelText = new("", Theme.Heading, Theme.Blue) { Name = "Level" };
    private readonly Caption aimText = new("Pick a tile!", Theme.Heading, Theme.Coral) { Name = "Aim" };
    private readonly Panel dimmer = new("AimMask") { Anchor = Fill, Color = "#1b2560", Alpha = 0 };
    private readonly JourneySky sky = JourneySky.CreateForCurrentGame();
    private readonly Node coinBalance = CoinBalance.CreateShopButton();
    private readonly Node propRow = new("Props") { Anchor = Bottom };
    private readonly Node topBarRoot = new("Above") { Anchor = Top, Y = -288 };

    /// <summary>Contains the quilt, if the game has one, and the tiles.</summary>
    private readonly Node boardRoot = new("Board");

    private BlockCreate blockLayout = null!;
    private Quilt? quilt;

    /// <summary>The controller of the game in play.</summary>
    public TileGameRuleBase Rule { get; private set; } = null!;

    /// <summary>The displays of all tiles that are still in the game.</summary>
    public Dictionary<Tile, BaseBlock> Blocks { get; } = [];

    /// <summary>The tray. It is only visible in the tile game.</summary>
    public MoveRoot moveRoot { get; } = new() { Anchor = Bottom };

    /// <summary>The parent of tiles that the player has taken back from the tray.</summary>
    public Node RecallArea { get; } = new("Recall") { Anchor = Bottom };

    private TileSideGame Game => (TileSideGame)LevelRun.Game!;

    protected override Node CreateView()
    {
        var pauseButton = new Button { Name = "Pause", Picture = Theme.Blue.Square, Size = (92, 92), Icon = "ui/pause", IconSize = 44, Click = ClickClose };
        return new("Tiles")
        {
            Anchor = Fill,
            Children = [
                sky,
                new CloudBank(540) { Alpha = 0.75f },
                new CloudBank(290),
                new ScaledWidgets(pauseButton) { Anchor = TopLeft, Position = (99, -99) },
                new ScaledWidgets(levelText) { Anchor = Top, Y = -99 },
                new ScaledWidgets(coinBalance) { Anchor = TopRight, Position = CoinBalance.CornerOffset * ScaledWidgets.ScaleFactor },
                dimmer,
                new ScaledWidgets(aimText) { Anchor = Top, Y = -99 },
                propRow,
                topBarRoot,
                boardRoot,
                RecallArea,
                moveRoot,
                sparks,
            ],
        };
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        levelText.Text = $"Level {LevelRun.Level}";
        aimText.Alpha = 0;
        sky.Altitude = UIMapSection.GetAltitude(LevelRun.Level);
        Rule = Game.CreateRule(this);
        AddPropButtons();
        if (Rule.TopBar is { } topBar) topBarRoot.Add(topBar);

        var boardNumber = TileSideGame.GetBoardNumber(LevelRun.LevelConfig!);
        var isStored = isReturning && TileGameArchive.GetCacheLevelInfo() == boardNumber;
        CreateBoard(isNewLevel: !isStored);
        TileGameArchive.SetLevelInfo(boardNumber);
        SaveArchive();
        Music.Instance?.Play(Music.Type.Tile_Main_Bgm);
    }

    private void AddPropButtons()
    {
        foreach (var (index, button) in Rule.Props.Index())
            propRow.Add(new ScaledWidgets(button) { X = CenteredRow.GetX(index, Rule.Props.Count, PropSpacing) });
    }

    protected override void OnOpened(bool isReturning)
    {
        base.OnOpened(isReturning);
        if (!isReturning) Sound.Instance?.Play(Sound.Tile.Tile_Level_Begin, 1);
    }

    protected override void OnUpdate()
    {
        Rule.Update();
        coinBalance.Touchable = !Rule.IsUsingProp;
    }

    public override void CloseButton()
    {
        if (!Rule.IsUsingProp) base.CloseButton();
    }

    /// <summary>Returns a random number from 0 to below the limit.</summary>
    public static int GetRandomIndex(int limit) => Stage.Random.Between(0, limit);

    /// <summary>Locks the pointer until the returned token is disposed.</summary>
    public static IDisposable LockPointer() => Stage.Input.LockPointer("tiles move");

    public void SaveArchive() => Rule.SaveArchive();

    /// <summary>Starts the level again.</summary>
    public void Restart()
    {
        foreach (var block in Blocks.Values) block.DestroyNow();
        Blocks.Clear();
        moveRoot.Clear();
        CreateBoard(isNewLevel: true, dropsTiles: true);
        SaveArchive();
        LevelRun.OnRestart();
    }

    /// <param name="isNewLevel">False if the stored board should be restored.</param>
    /// <param name="dropsTiles">Whether the tiles fall into place one after another.</param>
    private void CreateBoard(bool isNewLevel, bool dropsTiles = false)
    {
        var layout = new BoardLayout(Game.FindBoard(LevelRun.LevelConfig!)!);
        Rule.CreateBoard(layout, isNewLevel);
        moveRoot.Active = Rule.HasTray;
        boardRoot.DestroyChildrenNow();
        quilt = Rule.HasQuilt ? boardRoot.Add(new Quilt()) : null;
        blockLayout = boardRoot.Add(new BlockCreate(Blocks, layout, Rule.BlockSize, Rule.FloorOffset) { maxScale = Rule.MaxScale });
        UpdateLayout();

        var dropDelay = 0f;
        foreach (var tile in Rule.Board.Tiles.OrderBy(static tile => tile.Place!.Floor).ThenByDescending(static tile => tile.Place!.Y))
        {
            dropDelay += DropInterval;
            blockLayout.PlaceBlock(CreateBlock(tile), dropsTiles ? dropDelay : null);
        }
        Rule.Init(isNewLevel);
        SetBlockMask(isAnimated: false);
    }

    protected override void UpdateLayout()
    {
        // A banner ad moves the buttons up by most of its height, and the tray by less, so that the board loses little space.
        var propOffset = BannerHeight * 0.7f;
        var trayOffset = BannerHeight * 0.3f;
        propRow.Y = PropY + propOffset;
        moveRoot.Y = TrayY + trayOffset;
        RecallArea.Y = TrayY + trayOffset + RecallOffset;

        var quiltMargin = Rule.HasQuilt ? QuiltBottomMargin : 0;
        var bottomHeight = Rule.HasTray ? TrayAreaHeight + trayOffset : PropAreaHeight + quiltMargin + propOffset;
        var topHeight = HeaderHeight + Rule.TopBarHeight;
        var boardSize = new Vec2(Node.RealSize.X - 2 * SideMargin, Node.RealSize.Y - bottomHeight - topHeight);
        blockLayout.Fit(quilt is null ? boardSize : boardSize - Vec2.One * (2 * Quilt.Margin));
        quilt?.Fit(blockLayout, Rule.BlockSize);
        boardRoot.Y = (bottomHeight - topHeight) / 2 + blockLayout.VerticalOffset;
    }
}

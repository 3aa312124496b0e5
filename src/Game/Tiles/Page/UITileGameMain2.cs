using static Quillet.Engine.Anchor;

namespace Quillet.Game.Tiles;

/// <summary>The page of all games in which the player removes tiles from a board. It places the tiles and animates them.</summary>
public sealed partial class UITileGameMain2 : LevelPage
{
    private const float PropSpacing = 270;

    /// <summary>At the start, the tiles fall onto the board one after another, at this interval in seconds.</summary>
    private const float DropInterval = 0.01f;

    private readonly Caption levelText = new("", Theme.Heading, Theme.Blue) { Name = "Level" };
    private readonly Caption aimText = new("Pick a tile!", Theme.Heading, Theme.Coral) { Name = "Aim" };
    private readonly Panel dimmer = new("AimMask") { Anchor = Fill, Color = "#1b2560", Alpha = 0 };
    private readonly JourneySky sky = JourneySky.CreateForCurrentGame();
    private readonly Node coinBalance = CoinBalance.CreateShopButton();
    private readonly Node propRow = new("Props") { Anchor = Bottom };
    private readonly Node topBarRoot = new("Above") { Anchor = Top, Y = -288 };

    private BlockCreate boardView = null!;
    private Quilt? quilt;

    /// <summary>The controller of the current game.</summary>
    public TileGameRuleBase Rule { get; private set; } = null!;

    /// <summary>The tiles that are left in the game, each with the node that displays it.</summary>
    public Dictionary<Tile, BaseBlock> Blocks { get; } = [];

    /// <summary>Contains the tiles of the board and their background.</summary>
    public Node BoardRoot { get; } = new("Board");

    /// <summary>The tray in which the player collects tiles. Only the tile game has one.</summary>
    public MoveRoot moveRoot { get; } = new() { Anchor = Bottom };

    /// <summary>Contains the tiles that the player has taken out of the tray.</summary>
    public Node RecallArea { get; } = new("Recall") { Anchor = Bottom };

    private TileSideGame Game => (TileSideGame)LevelRun.Game!;

    protected override Node CreateView()
    {
        var pauseButton = new Button
        {
            Name = "Pause", Picture = Theme.Blue.Square, Size = (92, 92), Icon = "ui/pause", IconSize = 44, Click = ClickClose,
        };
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
                BoardRoot,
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

    /// <summary>Returns a random number that is at least 0 and less than the limit.</summary>
    public static int GetRandomIndex(int limit) => Stage.Random.Between(0, limit);

    /// <summary>Blocks clicks and touches until the caller disposes the returned object.</summary>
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

    /// <param name="isNewLevel">False to restore the saved board.</param>
    /// <param name="dropsTiles">Whether the tiles fall onto the board one after another.</param>
    private void CreateBoard(bool isNewLevel, bool dropsTiles = false)
    {
        var layout = new BoardLayout(Game.FindBoard(LevelRun.LevelConfig!)!);
        Rule.CreateBoard(layout, isNewLevel);
        moveRoot.Active = Rule.HasTray;
        BoardRoot.DestroyChildrenNow();
        quilt = Rule.HasQuilt ? BoardRoot.Add(new Quilt()) : null;
        boardView = BoardRoot.Add(new BlockCreate(Blocks, layout, Rule.BlockSize, Rule.FloorOffset) { maxScale = Rule.MaxScale });
        UpdateLayout();

        var dropDelay = 0f;
        var tiles = Rule.Board.Tiles.OrderBy(static tile => tile.Place!.Floor).ThenByDescending(static tile => tile.Place!.Y);
        foreach (var tile in tiles)
        {
            dropDelay += DropInterval;
            boardView.PlaceBlock(CreateBlock(tile), dropsTiles ? dropDelay : null);
        }
        Rule.Init(isNewLevel);
        SetBlockMask(isAnimated: false);
    }
}

using static Quillet.Engine.Anchor;

namespace Quillet.Game.Tiles;

/// <summary>
/// The page of all games with such tiles. It lays them out and moves them; what happens says the <see cref="TileGameRuleBase"/> of
/// the game that is played.
/// </summary>
public sealed partial class UITileGameMain2 : LevelPage
{
    // From the edges of the screen.
    private const float HeaderRoom = 195, TrayRoom = 700, PropRoom = 273, Margin = 36, Rim = 26;
    private const float PropHeight = 150, PropPitch = 270, TrayHeight = 441;

    private readonly Caption levelText = new("", Theme.Heading, Theme.Blue) { Name = "Level" };
    private readonly Caption aimText = new("Pick a tile!", Theme.Heading, Theme.Coral) { Name = "Aim" };
    private readonly Panel go_mask = new("AimMask") { Anchor = Fill, Color = "#1b2560", Alpha = 0 };
    private readonly JourneySky sky = JourneySky.CreateForCurrentGame();
    private readonly Node purse = CoinBalance.CreateShopButton();
    private readonly Node board = new("Board"), propRoot = new("Props") { Anchor = Bottom }, above = new("Above") { Anchor = Top, Y = -288 };
    private BlockCreate createBlock = null!;
    private Quilt? quilt;

    public TileGameRuleBase rule { get; private set; } = null!;
    /// <summary>All tiles of the level that are still to be seen.</summary>
    public Dictionary<Tile, BaseBlock> Blocks { get; } = [];
    public MoveRoot moveRoot { get; } = new() { Anchor = Bottom };
    /// <summary>Where tiles lie that were taken back.</summary>
    public Node RecallArea { get; } = new("Recall") { Anchor = Bottom };

    private TileSideGame Game => (TileSideGame)LevelRun.Game!;

    protected override Node CreateView() => new("Tiles")
    {
        Anchor = Fill,
        Children = [
            sky,
            new CloudBank(540) { Alpha = 0.75f },
            new CloudBank(290),
            new ScaledWidgets(new Button
            {
                Name = "Pause", Picture = Theme.Blue.Square, Size = (92, 92), Icon = "ui/pause", IconSize = 44, Click = ClickClose,
            }) { Anchor = TopLeft, Position = (99, -99) },
            new ScaledWidgets(levelText) { Anchor = Top, Y = -99 },
            new ScaledWidgets(purse) { Anchor = TopRight, Position = CoinBalance.CornerOffset * ScaledWidgets.ScaleFactor },
            go_mask,
            new ScaledWidgets(aimText) { Anchor = Top, Y = -99 },
            propRoot,
            above,
            board,
            RecallArea,
            moveRoot,
            sparks,
        ],
    };

    protected override void OnBeginOpen(bool pIsBack)
    {
        levelText.Text = $"Level {LevelRun.Level}";
        (aimText.Alpha, sky.Altitude) = (0, UIMapSection.GetAltitude(LevelRun.Level));
        rule = Game.CreateRule(this);
        foreach (var (index, prop) in rule.Props.Index()) propRoot.Add(new ScaledWidgets(prop) { X = (index - (rule.Props.Count - 1) / 2f) * PropPitch });
        if (rule.TopBar is { } bar) above.Add(bar);
        var chessboard = TileSideGame.GetBoardNumber(LevelRun.LevelConfig!);
        var isNewLevel = !pIsBack || TileGameArchive.GetCacheLevelInfo() != chessboard;
        Lay(new(Game.FindBoard(LevelRun.LevelConfig!)!), isNewLevel);
        TileGameArchive.SetLevelInfo(chessboard);
        SaveArchive();
        Music.instance?.Play(Music.Type.Tile_Main_Bgm);
    }

    protected override void OnOpened(bool pIsBack)
    {
        base.OnOpened(pIsBack);
        if (!pIsBack) Sound.instance?.Play(Sound.Tile.Tile_Level_Begin, 1);
    }

    protected override void OnUpdate()
    {
        rule.Update();
        purse.Touchable = !rule.IsUsingProp;
    }

    public override void CloseButton()
    {
        if (!rule.IsUsingProp) base.CloseButton();
    }

    public static int GetRandomIndex(int limit) => Stage.Random.Between(0, limit);

    /// <summary>Keeps the pointer away while something moves.</summary>
    public static IDisposable LockPointer() => Stage.Input.LockPointer("tiles move");

    public void SaveArchive() => rule.SaveArchive();

    /// <summary>Plays the level again from its start.</summary>
    public void Restart()
    {
        foreach (var block in Blocks.Values) block.DestroyNow();
        Blocks.Clear();
        moveRoot.Clear();
        Lay(new(Game.FindBoard(LevelRun.LevelConfig!)!), isNewLevel: true, falling: true);
        SaveArchive();
        LevelRun.OnRestart();
    }

    private void Lay(BoardLayout heap, bool isNewLevel, bool falling = false)
    {
        rule.CreateBoard(heap, isNewLevel);
        moveRoot.Active = rule.HasTray;
        board.DestroyChildrenNow();
        quilt = rule.HasQuilt ? board.Add(new Quilt()) : null;
        createBlock = board.Add(new BlockCreate(Blocks, heap, rule.BlockSize, rule.FloorOffset) { maxScale = rule.MaxScale });
        Fit();
        var delay = 0f;
        foreach (var tile in rule.Board.Tiles.OrderBy(static tile => tile.Place!.Floor).ThenByDescending(static tile => tile.Place!.Y))
            createBlock.PlaceBlock(AddBlock(tile), falling ? delay += 0.01f : -1);
        rule.Init(isNewLevel);
        SetBlockMask(atOnce: true);
    }

    protected override void Fit()
    {
        var (size, banner) = (Node.RealSize, BannerHeight);
        // Above a banner all moves together a little.
        (propRoot.Y, moveRoot.Y, RecallArea.Y) = (PropHeight + banner * 0.7f, TrayHeight + banner * 0.3f, TrayHeight + banner * 0.3f + 168);
        var below = (rule.HasTray ? TrayRoom : PropRoom + (rule.HasQuilt ? Rim : 0)) + banner * (rule.HasTray ? 0.3f : 0.7f);
        var header = HeaderRoom + rule.TopBarHeight;
        var room = new Vec2(size.X - 2 * Margin, size.Y - below - header);
        createBlock.Fit(quilt is null ? room : room - Vec2.One * (2 * Quilt.Margin));
        quilt?.Fit(createBlock, rule.BlockSize);
        board.Y = (below - header) / 2 + createBlock.VerticalOffset;
    }
}

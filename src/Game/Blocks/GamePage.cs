using System.Globalization;
using static Quillet.Engine.Anchor;

namespace Quillet.Game.Blocks;

/// <summary>
/// The page on which blocks are played: a level of the journey, or the endless game, which is kept with every move and goes on from
/// there. The rules have decided everything when this page hears of it; it shows.
/// </summary>
public sealed partial class GamePage : LevelPage
{
    private const float WinTime = 1.5f, LossTime = 0.9f;

    private readonly Chessboard chessboard = new() { Y = 96 };
    private readonly Node middle = new("Middle") { Size = (1080, 1920) };
    private readonly Node props = new("Props") { Y = -822 };
    private readonly UITopRoot topRoot = new();
    private GameManager game = null!;
    private PuzzlesRoot puzzlesRoot = null!;
    private TileGamePropItem shuffle = null!, rotate = null!;

    public GameManager Rules => game;
    public PuzzlesRoot PuzzlesRoot => puzzlesRoot;

    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;
    /// <summary>What the endless game, which lacks no target, leaves to say.</summary>
    private LossSummary Result => new([], "point", game.CurrentScore < BestScore ? "points" : "points, your best game") { Count = game.CurrentScore };

    private static int BestScore => UPlayerPrefs.GetInt(PrefKeys.BlockBestScore);
    private bool IsEndless => LevelRun.LevelConfig is null;

    protected override Node CreateView() => new("Blocks") { Anchor = Fill, Children = [new JourneySky { Altitude = 3 }, new CloudBank(300), topRoot, middle] };

    /// <summary>A level asks first. The endless game is kept, so it only opens the settings, in which the way back stands.</summary>
    public override void CloseButton()
    {
        if (IsEndless) StaticUI.Instance.ShowSetting(true, false);
        else base.CloseButton();
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        EventDispatcher.AddEventListener(GlobalEvents.SettingPanelBottomButtonClick, OnWayBack);
    }

    protected override void UnregisterEvents()
    {
        base.UnregisterEvents();
        EventDispatcher.RemoveEventListener(GlobalEvents.SettingPanelBottomButtonClick, OnWayBack);
    }

    protected override void OnBeginOpen(bool pIsBack)
    {
        Fit();
        if (!pIsBack) Begin(UPlayerPrefs.GetString(PrefKeys.ArchiveKey_Normal));
    }

    /// <summary>A banner takes the room that is free, and else some of the board's.</summary>
    protected override void Fit() =>
        (middle.Y, middle.Scale) = (BannerHeight * 0.4f, Vec2.One * Math.Min((Node.RealSize.Y - BannerHeight) / middle.Height, 1));

    /// <summary>Where the pointer lets a piece go that is to fall there.</summary>
    public Vec2 GetDropPosition(PosBlock place) => chessboard.GetDropPosition(place);

    /// <summary>Not in a lesson: its piece and its board belong together. With the last heart there is nothing to ask until another one has come.</summary>
    public void AskToRestart()
    {
        if (!IsEndless && !CanHelp()) return;
        if (LevelRun.CanRestart) PageManager.Instance?.OpenUI("UIBlockRestart", this);
        else PageManager.Instance?.OpenUI("UITileStamina", new HeartPurpose("Starting again costs a heart, and this is your last one.", AskToRestart));
    }

    /// <summary>From the beginning. A level takes another heart for that.</summary>
    public void Restart()
    {
        if (LevelRun.TryRestart()) Begin("");
    }

    /// <param name="kept">The endless game as it was left.</param>
    private void Begin(string kept)
    {
        Build();
        if (!IsEndless) StartLevel();
        else if (!game.LoadArchive(kept)) StartNewGame();
        topRoot.Show(this, game, LevelRun);
        puzzlesRoot.PopIn();
        hasBeatenBest = game.CurrentScore >= game.BaseData.BestScoreWhenStart;
        shuffle.Interactable = !game.CurrentGameMode.HasFixedPieces;
    }

    private void Build()
    {
        game = new(Tables.Blocks, new Random(Stage.Random.Between(0, int.MaxValue)))
        {
            Id = Stage.Clock.Now.Ticks, HardFromProgress = IsEndless ? 1 : LevelRun.LevelConfig!.Time1 / 100.0,
        };
        chessboard.Data = game.ChessboardData;
        chessboard.StopAnimation();
        puzzlesRoot.OrNull()?.DestroyNow();
        puzzlesRoot = new(game, chessboard) { Y = -560 };
        props.DestroyChildrenNow();
        // Gems that still fly belong to the game before.
        effects.DestroyChildrenNow();
        foreach (var (i, prop) in Props().Index()) props.Add(new ScaledWidgets(prop) { X = (i - 1) * 270 });
        foreach (var part in new Node[] { chessboard, props, puzzlesRoot, effects }) middle.Add(part);

        game.StartNewRound += puzzlesRoot.PopIn;
        game.StartNewRound += topRoot.OnStartNewRound;
        game.ChangeRotateMode += () => rotate.IsAiming = game.RotateMode;
        game.PuzzleItemPlaced += OnPuzzleItemPlaced;
        game.ErasedAll += OnErasedAll;
        game.GameOver += OnGameOver;
        game.Changed += Keep;
    }

    private TileGamePropItem[] Props() =>
    [
        shuffle = new(TileGamePropId.BLOCK_SHUFFLE) { CanUse = CanHelp, Use = () => game.ForceStartNewRound() },
        rotate = new(TileGamePropId.BLOCK_ROTATE) { CanUse = CanHelp, Aim = () => game.Rotate() },
        new(TileGamePropId.BLOCK_BOMB)
        {
            CanUse = CanHelp, HasEffect = () => !game.ChessboardData.IsAllCellsEmpty(), Use = () => game.ExecuteBomb(),
            // Where the pieces are fixed, a bomb can lose the level.
            Warning = () => game.CurrentGameMode.CanPlayOn ? null : "No bomb here: on an empty board, the pieces that are left can't reach the target.",
        },
    ];

    /// <summary>A lesson needs its own piece, and its own board.</summary>
    private bool CanHelp() => game.GameStart && lesson is null;

    private void StartLevel()
    {
        var id = int.Parse(LevelRun.LevelConfig!.Chessboard, CultureInfo.InvariantCulture);
        if (game.Tables.GetBlockJourneyLevelById(id) is { } row
            && game.StartNewGame(row, BlockLessons.FirstPieces(LevelRun.Level, game.Tables.Puzzles)))
        {
            StartCoroutine(Greet());
        }
        else throw new InvalidDataException($"Level {LevelRun.Level} of the blocks can't be played");
    }

    private void StartNewGame()
    {
        game.StartNewGame(BestScore);
        Keep();
    }

    private void OnPuzzleItemPlaced(PuzzleItemData item, PuzzleData puzzle, bool turned)
    {
        Sound.instance?.Play(Sound.Block.PuzzlePlaced, 1);
        if (turned) rotate.TrySpend();
        chessboard.ShowPlaced();
        chessboard.ShowErased(game.ChessboardData.Erased);
        ShowPlacement();
        EndLesson();
    }

    private void OnErasedAll()
    {
        Sound.instance?.Play(Sound.Block.BlockBreak, 1);
        chessboard.ShowErased(game.ChessboardData.Erased);
        effects.Add(new UIEmptyAll { Position = chessboard.Position }).Play();
        CollectGems();
        topRoot.Refresh();
    }

    private void OnGameOver(bool success)
    {
        // It doesn't always end with a move.
        Keep();
        if (success) LevelRun.Win(Celebrate());
        else StartCoroutine(ShowLoss());
    }

    private IEnumerator<Wait> Celebrate()
    {
        Sound.instance?.Play(Sound.Block.BlockEncourage_Amazing, 1);
        effects.Add(new Confetti { Size = (600, 60), Y = -100 }).Burst(90);
        topRoot.ShowTarget();
        yield return Wait.Seconds(WinTime);
        yield return Wait.Until(() => !topRoot.IsCollecting);
    }

    /// <summary>
    /// The player sees that nothing fits before the question comes, which waits for whatever else is asked. Whoever has begun anew by
    /// then hears nothing of it.
    /// </summary>
    private IEnumerator<Wait> ShowLoss()
    {
        var lost = game;
        yield return Wait.For(WaitUninterrupted(LossTime));
        if (lost == game)
            LevelRun.Lose(SlotFullPageMode.BlockFailed, 0, lost.CanPlayOn ? lost.PlayOn : null,
                (lost.CurrentGameMode as GameMode_Journey)?.LossSummary ?? Result);
    }

    /// <summary>With each move, in its frame. A game that is over begins anew.</summary>
    private void Keep()
    {
        if (!IsEndless) return;
        UPlayerPrefs.SetString(PrefKeys.ArchiveKey_Normal, game.GameStart ? game.Archive() : "");
        if (game.CurrentScore > BestScore) UPlayerPrefs.SetInt(PrefKeys.BlockBestScore, game.CurrentScore);
    }

    private void OnWayBack()
    {
        if (IsEndless) LevelRun.Leave();
    }
}

using System.Globalization;
using static Quillet.Engine.Anchor;

namespace Quillet.Game.Blocks;

/// <summary>
/// The page that displays the block puzzle and handles the player's input, for a level or the endless game. <see cref="GameManager"/> contains the
/// rules. The endless game is saved after every move, so that the player can continue it later.
/// </summary>
public sealed partial class GamePage : LevelPage
{
    /// <summary>The seconds between a win and the opening of the dialog.</summary>
    private const float WinDelay = 1.5f;

    /// <summary>The seconds between a loss and the opening of the dialog.</summary>
    private const float LossDelay = 0.9f;

    private readonly Chessboard chessboard = new() { Y = 96 };
    private readonly Node gameArea = new("Middle") { Size = (1080, 1920) };
    private readonly PropButtons props;
    private readonly UITopRoot topRoot = new();
    private readonly GameEffects effects;
    private GameManager game = null!;

    public GamePage()
    {
        props = new(CanUseProps) { Y = -822 };
        effects = new(chessboard);
    }

    public GameManager Rules => game;
    public PuzzlesRoot PuzzlesRoot { get; private set; } = null!;

    private bool IsEndless => LevelRun.LevelConfig is null;

    protected override Node CreateView() => new("Blocks")
    {
        Anchor = Fill,
        Children = [new JourneySky { Altitude = 3 }, new CloudBank(300), topRoot, gameArea],
    };

    /// <summary>In a level, asks the player whether to give up. In the endless game, opens the settings, which contain a button to the map.</summary>
    public override void CloseButton()
    {
        if (IsEndless) StaticUI.Instance.ShowSetting(true, false);
        else base.CloseButton();
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        EventDispatcher.AddEventListener(GlobalEvents.SettingPanelBottomButtonClick, OnMapButtonClick);
    }

    protected override void UnregisterEvents()
    {
        base.UnregisterEvents();
        EventDispatcher.RemoveEventListener(GlobalEvents.SettingPanelBottomButtonClick, OnMapButtonClick);
    }

    protected override void OnBeginOpen(bool isReturning)
    {
        UpdateLayout();
        if (!isReturning) StartOrResume(EndlessGameStore.SavedGame);
    }

    /// <summary>Makes space for an ad banner. The board is only made smaller if there isn't enough free space.</summary>
    protected override void UpdateLayout()
    {
        gameArea.Y = BannerHeight * 0.4f;
        gameArea.Scale = Vec2.One * Math.Min((Node.RealSize.Y - BannerHeight) / gameArea.Height, 1);
    }

    /// <summary>Returns the point on the screen where the pointer must be to drop a piece at this place on the board.</summary>
    public Vec2 GetDropPosition(PosBlock place) => chessboard.GetDropPosition(place);

    /// <summary>
    /// Asks the player whether to restart the game. If the player has too few hearts, offers more hearts instead. Does nothing during the tutorial.
    /// </summary>
    public void AskToRestart()
    {
        if (!IsEndless && !CanUseProps()) return;
        if (LevelRun.CanRestart) PageManager.Instance?.OpenUI("UIBlockRestart", this);
        else PageManager.Instance?.OpenUI("UITileStamina", new HeartPurpose("Starting again costs a heart, and this is your last one.", AskToRestart));
    }

    /// <summary>Restarts the game. In a level, this costs the player a heart.</summary>
    public void Restart()
    {
        if (LevelRun.TryRestart()) StartOrResume("");
    }

    /// <param name="savedGame">The saved endless game to continue. Ignored in levels.</param>
    private void StartOrResume(string savedGame)
    {
        CreateGame();
        if (!IsEndless) StartLevel();
        else if (!game.LoadArchive(savedGame)) StartNewGame();
        topRoot.Show(this, game, LevelRun);
        props.Show(game);
        PuzzlesRoot.PopIn();
        effects.OnGameStarted(game);
    }

    /// <summary>Creates a new game and the nodes that display it.</summary>
    private void CreateGame()
    {
        game = new(AppFacade.Instance.ConfigManager.Blocks, new Random(Stage.Random.Between(0, int.MaxValue)))
        {
            Id = Stage.Clock.Now.Ticks,
            // In the block puzzle, the table's column "Time1" doesn't contain a time, but the percentage of the target at which the player begins to
            // get hard pieces.
            HardPiecesFromProgress = IsEndless ? 1 : LevelRun.LevelConfig!.Time1 / 100.0,
        };
        chessboard.Data = game.ChessboardData;
        chessboard.StopAnimation();
        PuzzlesRoot.OrNull()?.DestroyNow();
        PuzzlesRoot = new(game, chessboard) { Y = -560 };
        // Gems of the previous game may still be flying to their counters. Remove them.
        effects.DestroyChildrenNow();
        foreach (var part in new Node[] { chessboard, props, PuzzlesRoot, effects }) gameArea.Add(part);
        HandleGameEvents();
    }

    private void HandleGameEvents()
    {
        game.StartNewRound += PuzzlesRoot.PopIn;
        game.StartNewRound += topRoot.OnStartNewRound;
        game.PuzzleItemPlaced += OnPuzzleItemPlaced;
        game.ErasedAll += OnErasedAll;
        game.GameOver += OnGameOver;
        game.Changed += Save;
    }

    /// <summary>Whether the player can use helpers such as the bomb. Not during the tutorial, since they would change its board or pieces.</summary>
    private bool CanUseProps() => game.GameStart && tutorial is null;

    private void StartLevel()
    {
        var id = int.Parse(LevelRun.LevelConfig!.Chessboard, CultureInfo.InvariantCulture);
        var firstPieces = TutorialPieces.Get(LevelRun.Level, game.Tables.Puzzles);
        if (game.Tables.FindLevel(id) is not { } row || !game.StartNewGame(row, firstPieces))
            throw new InvalidDataException($"Level {LevelRun.Level} of the blocks can't be played, since its configuration {id} is missing or invalid");
        StartCoroutine(ShowTargetAndTutorial());
    }

    private void StartNewGame()
    {
        game.StartNewGame(EndlessGameStore.BestScore);
        Save();
    }

    private void OnPuzzleItemPlaced(PuzzleItemData slot, PuzzleData piece, bool isRotated)
    {
        Sound.Instance?.Play(Sound.Block.PuzzlePlaced, 1);
        if (isRotated) props.SpendRotation();
        chessboard.AnimatePlacedCells();
        chessboard.AnimateErasedCells(game.ChessboardData.Erased);
        effects.CollectGems(topRoot.ExpectGem);
        topRoot.Refresh();
        effects.ShowClearedLines();
        EndTutorial();
    }

    private void OnErasedAll()
    {
        Sound.Instance?.Play(Sound.Block.BlockBreak, 1);
        chessboard.AnimateErasedCells(game.ChessboardData.Erased);
        effects.Add(new BoardClearedBanner { Position = chessboard.Position }).Play();
        effects.CollectGems(topRoot.ExpectGem);
        topRoot.Refresh();
    }

    private void OnGameOver(bool hasWon)
    {
        // The game must be saved here, because it can end without raising the event Changed.
        Save();
        if (hasWon) LevelRun.Win(Celebrate());
        else StartCoroutine(ShowLoss());
    }

    private IEnumerator<Wait> Celebrate()
    {
        Sound.Instance?.Play(Sound.Block.BlockEncourage_Amazing, 1);
        effects.Add(new Confetti { Size = (600, 60), Y = -100 }).Burst(90);
        topRoot.HighlightTarget();
        yield return Wait.Seconds(WinDelay);
        yield return Wait.Until(() => !topRoot.IsCollecting);
    }

    /// <summary>
    /// Opens the dialog after a loss. It opens with a delay, so that the player can see that no piece fits, and waits until no other dialog is open.
    /// If the player has already restarted the game, the dialog doesn't open.
    /// </summary>
    private IEnumerator<Wait> ShowLoss()
    {
        var lostGame = game;
        yield return Wait.For(WaitUninterrupted(LossDelay));
        if (lostGame != game) yield break;
        var summary = (lostGame.CurrentGameMode as GameMode_Journey)?.LossSummary ?? CreateEndlessSummary();
        LevelRun.Lose(SlotFullPageMode.BlockFailed, 0, lostGame.CanPlayOn ? lostGame.PlayOn : null, summary);
    }

    /// <summary>Creates the summary for the dialog at the end of the endless game.</summary>
    private LossSummary CreateEndlessSummary()
    {
        var isBestGame = game.CurrentScore >= EndlessGameStore.BestScore;
        return new([], "point", isBestGame ? "points, your best game" : "points") { Count = game.CurrentScore };
    }

    private void Save()
    {
        if (IsEndless) EndlessGameStore.Save(game);
    }

    private void OnMapButtonClick()
    {
        if (IsEndless) LevelRun.Leave();
    }
}

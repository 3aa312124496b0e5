namespace Quillet.Game.Blocks;

/// <summary>
/// The rules and the state of one game of the block puzzle. This class displays nothing, so that tools and tests can use it as well. The results of a
/// placed piece are calculated before any event is raised.
/// </summary>
public sealed partial class GameManager
{
    public GameManager(BlockTables tables, Random random)
    {
        Tables = tables;
        Random = random;
        CurrentGameMode = new GameMode_Normal(this);
        Generator = new(this);
    }

    public BlockTables Tables { get; }
    public Random Random { get; }
    public GameBaseData BaseData { get; private set; } = new();
    public ChessboardData ChessboardData { get; } = new();
    public PuzzlesRootData PuzzlesRootData { get; } = new();
    public PuzzleHolderData PuzzleHolderData { get; } = new() { Locked = true };
    public GameMode CurrentGameMode { get; private set; }

    /// <summary>The id of the game: its start time in ticks. Simulated games don't need an id.</summary>
    public long Id { get; init; }

    /// <summary>Whether the game is running.</summary>
    public bool GameStart { get; private set; }

    /// <summary>Whether the player has already placed a piece in this game.</summary>
    public bool HasPlacedPiece { get; private set; }

    /// <summary>Whether the player can currently rotate pieces by clicking them.</summary>
    public bool RotateMode { get; private set; }

    /// <summary>The player gets hard pieces when this part of the level's target is reached: 0.8, for example, means 80 percent.</summary>
    public double HardPiecesFromProgress { get; init; } = 1;

    /// <summary>Chooses the pieces that the player gets in each round.</summary>
    public PuzzleGeneratorD Generator { get; }

    public int CurrentScore => BaseData.CurrentScore;
    public int StreakTimes => BaseData.StreakTimes;

    /// <summary>
    /// Raised when the player has placed a piece. The arguments are the slot from which the piece came, the piece, and whether it was rotated. The
    /// board's <see cref="EraseInfo"/> contains the cleared lines.
    /// </summary>
    public event Action<PuzzleItemData, PuzzleData, bool>? PuzzleItemPlaced;

    public event Action? StartNewRound;
    public event Action? ErasedAll;
    public event Action? ChangeRotateMode;

    /// <summary>Raised when the game has ended. The argument is whether the player has won.</summary>
    public event Action<bool>? GameOver;

    /// <summary>
    /// Raised after each action of the player that changes the board or the pieces, when all its results have been calculated. A rotation doesn't count until
    /// the piece is placed. Handlers should save the game.
    /// </summary>
    public event Action? Changed;

    /// <summary>Starts the endless game.</summary>
    /// <param name="bestScore">The player's best score so far.</param>
    public void StartNewGame(int bestScore = 0)
    {
        BaseData.Start(Id, bestScore);
        StartFirstRound([]);
    }

    /// <summary>Starts a level. Returns false if the configuration of the level is invalid.</summary>
    /// <param name="firstPieces">The pieces of the first round, or null to choose them at random.</param>
    public bool StartNewGame(BlockJourneyLevel_Data row, IReadOnlyList<PuzzleData>? firstPieces = null)
    {
        if (GameMode_Journey.Create(this, row) is not { } mode || !TryLoadBoard(ChessboardData, row)) return false;
        CurrentGameMode = mode;
        BaseData.Start(Id, bestScore: 0);
        StartFirstRound(firstPieces ?? []);
        return true;
    }

    /// <summary>
    /// Returns false if the configuration of a level is invalid, or if its target is certainly out of reach. Call this before the game starts.
    /// </summary>
    public bool CanPlay(BlockJourneyLevel_Data row)
    {
        var board = new ChessboardData();
        if (GameMode_Journey.Create(this, row) is not { } mode || !TryLoadBoard(board, row)) return false;
        // The check ignores covers on cells. Its result would be wrong for a board with covers.
        return board.HasCoveredCells || mode.CanBeWon(board.FilledCells);
    }

    private bool TryLoadBoard(ChessboardData board, BlockJourneyLevel_Data row) =>
        Tables.LoadBoard(row.levelID) is { Length: > 0 } text && board.Deserialize(text);

    // ---- the player's actions ----

    /// <summary>Places a piece with its upper left corner at this column and row. Returns false if the piece doesn't fit there.</summary>
    public bool TryPlace(PuzzleItemData slot, int x, int y)
    {
        if (!GameStart || slot.PuzzleData is not { } piece || !slot.IsAllowedAt(x, y)) return false;
        if (ChessboardData.GetCanPlaceCells(x, y, piece) is not { } place) return false;
        var isRotated = slot.IsRotate;
        ChessboardData.PlacePuzzle(slot, place);
        slot.SetEmpty();
        BaseData.OnPuzzleItemPlaced(piece.Area, ChessboardData.Erased, isRotated, ChessboardData.FilledCellsCount);
        CurrentGameMode.OnPuzzleItemPlaced(ChessboardData.Erased, isRotated);
        HasPlacedPiece = true;
        // This resets the rotation of the other pieces, so it must happen before checking whether they fit.
        SetRotateMode(isActive: false);
        UpdateFittingPieces();
        PuzzleItemPlaced?.Invoke(slot, piece, isRotated);
        FinishGameOrDeal();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Moves a piece to the holder, where the player can keep it for later. Returns false if the holder is locked or full.</summary>
    public bool TryHold(PuzzleItemData slot)
    {
        if (!GameStart || !PuzzleHolderData.TryTake(slot)) return false;
        UpdateFittingPieces();
        FinishGameOrDeal();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Lets the player rotate pieces. If the player can already do so, ends this mode and resets the rotation of all pieces.</summary>
    public void Rotate()
    {
        SetRotateMode(!RotateMode);
        UpdateFittingPieces();
        if (!RotateMode) TryFinishGame();
    }

    /// <summary>Rotates a piece by 90° clockwise. Returns false if the player can't rotate it now.</summary>
    public bool Rotate(PuzzleItemData slot)
    {
        if (!RotateMode || !slot.CanRotate) return false;
        slot.Rotate();
        slot.CheckPuzzleCanPlace(ChessboardData);
        return true;
    }

    /// <summary>Uses a bomb, which clears the board. Returns false if the board is empty.</summary>
    public bool ExecuteBomb()
    {
        if (!GameStart || ChessboardData.IsAllCellsEmpty()) return false;
        EraseAll();
        FinishGameOrDeal();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Replaces the player's pieces by new ones. Returns false if the level has fixed pieces.</summary>
    public bool ForceStartNewRound()
    {
        if (!GameStart || CurrentGameMode.HasFixedPieces) return false;
        SetRotateMode(isActive: false);
        PuzzlesRootData.Reset();
        DealPieces();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Whether the player has lost, but can continue the game with a bomb.</summary>
    public bool CanPlayOn => !GameStart && CurrentGameMode.CanPlayOn;

    /// <summary>Continues a lost game on an empty board. The player also gets new pieces, unless the level has fixed pieces.</summary>
    public void PlayOn()
    {
        if (!CanPlayOn) return;
        GameStart = true;
        EraseAll();
        if (!CurrentGameMode.HasFixedPieces) PuzzlesRootData.Reset();
        if (PuzzlesRootData.IsEmpty()) DealPieces();
        else FinishGameOrDeal();
        Changed?.Invoke();
    }

    /// <summary>Ends the game immediately, as a win or as a loss.</summary>
    public void FinishGame(bool hasWon)
    {
        if (!GameStart) return;
        GameStart = false;
        BaseData.OnGameOver();
        GameOver?.Invoke(hasWon);
    }

    // ---- the current pieces ----

    /// <summary>Returns the slots that contain a piece. The holder, where the player can keep a piece for later, comes first.</summary>
    public IEnumerable<PuzzleItemData> GetCurrentPuzzles() =>
        PuzzlesRootData.PuzzleItemsData.Prepend(PuzzleHolderData.PuzzleItemData).Where(static slot => !slot.IsEmpty);

    /// <summary>Returns whether a piece fits anywhere on the board. If the player can rotate pieces now, all rotations are tried.</summary>
    private bool CanFitOnBoard(PuzzleItemData slot)
    {
        if (slot.CanPlace) return true;
        if (!RotateMode || slot.PuzzleData is not { CanRotate: true } piece) return false;
        for (var turns = 1; turns < piece.TotalLayoutCount; turns++)
            if (ChessboardData.IsPuzzleCanPlace(piece.Rotate(turns))) return true;
        return false;
    }

    /// <summary>Returns whether the game can continue: a piece fits on the board, or the player will get new pieces.</summary>
    public bool CheckCanPlace()
    {
        var pieces = GetCurrentPuzzles().ToArray();
        // If the holder isn't locked, the player can move the last piece there and gets new pieces.
        var minPieces = PuzzleHolderData.Locked ? 1 : 2;
        return pieces.Length < minPieces || Array.Exists(pieces, CanFitOnBoard);
    }

    // ---- rounds and the end of the game ----

    /// <param name="fixedPieces">The pieces of the first round. If empty, they are chosen at random.</param>
    private void StartFirstRound(IReadOnlyList<PuzzleData> fixedPieces)
    {
        GameStart = true;
        if (fixedPieces.Count == 0)
        {
            DealPieces();
            return;
        }
        PuzzlesRootData.SetPuzzlesRootData(fixedPieces, Random, CurrentGameMode.PieceColor);
        BaseData.StartNewRound();
        UpdateFittingPieces();
        StartNewRound?.Invoke();
    }

    /// <summary>Ends the game if the player has won or lost. Otherwise, gives the player new pieces if none are left.</summary>
    private void FinishGameOrDeal()
    {
        if (!TryFinishGame() && PuzzlesRootData.IsEmpty()) DealPieces();
    }

    /// <summary>Starts a new round with new pieces. If none of them fits on the board, the game ends immediately.</summary>
    private void DealPieces()
    {
        BaseData.StartNewRound();
        PuzzlesRootData.SetPuzzlesRootData(CurrentGameMode.GeneratePuzzles(Generator), Random, CurrentGameMode.PieceColor);
        CurrentGameMode.AfterGeneratePuzzles();
        UpdateFittingPieces();
        StartNewRound?.Invoke();
        TryFinishGame();
    }

    /// <summary>Ends the game if the player has won or lost. Returns whether the game has ended.</summary>
    private bool TryFinishGame()
    {
        if (!GameStart) return true;
        var hasWon = CurrentGameMode.IsGameSuccess();
        if (!hasWon && !CurrentGameMode.IsGameFailed()) return false;
        FinishGame(hasWon);
        return true;
    }

    private void EraseAll()
    {
        ChessboardData.EraseAll();
        CurrentGameMode.OnEraseAll(ChessboardData.Erased);
        UpdateFittingPieces();
        ErasedAll?.Invoke();
    }

    private void UpdateFittingPieces()
    {
        PuzzlesRootData.CheckPuzzleCanPlace(ChessboardData);
        PuzzleHolderData.PuzzleItemData.CheckPuzzleCanPlace(ChessboardData);
    }

    private void SetRotateMode(bool isActive)
    {
        if (isActive == RotateMode) return;
        RotateMode = isActive;
        if (!isActive)
            foreach (var slot in GetCurrentPuzzles()) slot.ResetRotation();
        ChangeRotateMode?.Invoke();
    }
}

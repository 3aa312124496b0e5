namespace Quillet.Game.Blocks;

/// <summary>
/// The rules of one game of blocks. It needs no page: the page, robots, tools and tests all lay pieces down by <see cref="TryPlace"/>.
/// A move is worked out whole before anybody hears of it.
/// </summary>
public sealed class GameManager
{
    private readonly PuzzleGeneratorD generator;

    public GameManager(BlockTables tables, Random chance)
    {
        (Tables, Random) = (tables, chance);
        CurrentGameMode = new GameMode_Normal(this);
        generator = new(this);
    }

    public BlockTables Tables { get; }
    public Random Random { get; }
    public GameBaseData BaseData { get; private set; } = new();
    public ChessboardData ChessboardData { get; } = new();
    public PuzzlesRootData PuzzlesRootData { get; } = new();
    public PuzzleHolderData PuzzleHolderData { get; } = new() { Locked = true };
    public GameMode CurrentGameMode { get; private set; }
    public GameModeType CurrentGameModeType => CurrentGameMode.ModeType;

    /// <summary>Which game it is: the time at which it began. Nobody asks where many are played side by side.</summary>
    public long Id { get; init; }
    /// <summary>Whether it is running.</summary>
    public bool GameStart { get; private set; }
    /// <summary>Whether the first piece was placed.</summary>
    public bool IsPlace { get; private set; }
    /// <summary>Whether pieces can be turned before they are placed.</summary>
    public bool RotateMode { get; private set; }
    /// <summary>How far a level has come, from 0 to 1, when the pieces turn hard.</summary>
    public double HardFromProgress { get; init; } = 1;
    /// <summary>Chooses the pieces of each round.</summary>
    public PuzzleGeneratorD Generator => generator;

    public int CurrentScore => BaseData.CurrentScore;
    public int StreakTimes => BaseData.StreakTimes;

    /// <summary>A piece was placed: its place in the row, its shape, and whether it was turned. What it erased stands on the board.</summary>
    public event Action<PuzzleItemData, PuzzleData, bool>? PuzzleItemPlaced;
    public event Action? StartNewRound;
    public event Action? ErasedAll;
    public event Action? ChangeRotateMode;
    /// <summary>Won, or lost.</summary>
    public event Action<bool>? GameOver;
    /// <summary>Something has changed, and all that follows from it is there. This is the moment to keep the game.</summary>
    public event Action? Changed;

    /// <summary>The endless game.</summary>
    /// <param name="best">The best score so far.</param>
    public void StartNewGame(int best = 0)
    {
        BaseData.Start(Id, 0, best);
        Begin([]);
    }

    /// <summary>A level. Answers false when it can't be played.</summary>
    /// <param name="first">The pieces that it begins with, where those are fixed.</param>
    public bool StartNewGame(BlockJourneyLevel_Data row, IReadOnlyList<PuzzleData>? first = null)
    {
        if (GameMode_Journey.Create(this, row) is not { } mode || !Lay(ChessboardData, row)) return false;
        CurrentGameMode = mode;
        BaseData.Start(Id, 0, 0);
        Begin(first ?? []);
        return true;
    }

    /// <summary>Whether that level has a target and a board that can be read, and isn't lost from the start. To be asked before a game begins.</summary>
    public bool CanPlay(BlockJourneyLevel_Data row)
    {
        var board = new ChessboardData();
        return GameMode_Journey.Create(this, row) is { } mode && Lay(board, row) && (board.HasBattens || mode.CanBeWon(board.FilledCells));
    }

    private bool Lay(ChessboardData board, BlockJourneyLevel_Data row) =>
        Tables.LoadBlockLevelById(row.levelID) is { Length: > 0 } text && board.Deserialize(text);

    // ---- what the player does ----

    /// <summary>Lays a piece down. Answers false when it doesn't fit there.</summary>
    public bool TryPlace(PuzzleItemData item, int x, int y)
    {
        if (!GameStart || item.PuzzleData is not { } puzzle || !item.IsAllowedAt(x, y)
            || ChessboardData.GetCanPlaceCells(x, y, puzzle) is not { } place) return false;
        var turned = item.IsRotate;
        ChessboardData.PlacePuzzle(item, place);
        item.SetEmpty();
        BaseData.OnPuzzleItemPlaced(puzzle.Area, ChessboardData.Erased, turned, ChessboardData.FilledCellsCount);
        CurrentGameMode.OnPuzzleItemPlaced(ChessboardData.Erased, turned);
        IsPlace = true;
        // What was turned and not placed turns back, before anybody asks whether it fits.
        SetRotateMode(false);
        CheckPuzzleCanPlace();
        PuzzleItemPlaced?.Invoke(item, puzzle, turned);
        CheckGamStatus();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Puts a piece aside. Answers false where there is no room for it.</summary>
    public bool TryHold(PuzzleItemData item)
    {
        if (!GameStart || !PuzzleHolderData.TryTake(item)) return false;
        CheckPuzzleCanPlace();
        CheckGamStatus();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Lets pieces be turned, or puts them back as they were dealt.</summary>
    public void Rotate()
    {
        SetRotateMode(!RotateMode);
        CheckPuzzleCanPlace();
        if (!RotateMode) TryFinishGame();
    }

    public bool Rotate(PuzzleItemData item)
    {
        if (!RotateMode || !item.CanRotate) return false;
        item.Rotate();
        item.CheckPuzzleCanPlace(ChessboardData);
        return true;
    }

    /// <summary>A bomb clears the board. Answers false when there is nothing on it.</summary>
    public bool ExecuteBomb()
    {
        if (!GameStart || ChessboardData.IsAllCellsEmpty()) return false;
        EraseAll();
        CheckGamStatus();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Three other pieces. Answers false where they are fixed.</summary>
    public bool ForceStartNewRound()
    {
        if (!GameStart || CurrentGameMode.HasFixedPieces) return false;
        SetRotateMode(false);
        PuzzlesRootData.Reset();
        Deal();
        Changed?.Invoke();
        return true;
    }

    /// <summary>Whether a lost game can still be won, or go on, after a bomb.</summary>
    public bool CanPlayOn => !GameStart && CurrentGameMode.CanPlayOn;

    /// <summary>Goes on with a lost game: an empty board and new pieces, unless they are fixed.</summary>
    public void PlayOn()
    {
        if (!CanPlayOn) return;
        GameStart = true;
        EraseAll();
        if (!CurrentGameMode.HasFixedPieces) PuzzlesRootData.Reset();
        if (PuzzlesRootData.IsEmpty()) Deal();
        else CheckGamStatus();
        Changed?.Invoke();
    }

    /// <summary>Ends the game, whatever stands on its board.</summary>
    public void FinishGame(bool success)
    {
        if (!GameStart) return;
        GameStart = false;
        BaseData.OnGameOver();
        GameOver?.Invoke(success);
    }

    // ---- what is on offer ----

    /// <summary>That in the holder first.</summary>
    public IEnumerable<PuzzleItemData> GetCurrentPuzzles() =>
        PuzzlesRootData.PuzzleItemsData.Prepend(PuzzleHolderData.PuzzleItemData).Where(static item => !item.IsEmpty);

    public bool CheckPuzzleCanPlace(PuzzleItemData item)
    {
        if (item.CanPlace) return true;
        if (!RotateMode || item.PuzzleData is not { CanRotate: true } puzzle) return false;
        for (var turns = 1; turns < puzzle.TotalLayoutCount; turns++)
            if (ChessboardData.IsPuzzleCanPlace(puzzle.Rotate(turns))) return true;
        return false;
    }

    /// <summary>Whether play can go on: a piece fits, or could be put aside.</summary>
    public bool CheckCanPlace()
    {
        var (count, fits) = (0, false);
        foreach (var item in GetCurrentPuzzles()) (count, fits) = (count + 1, fits || CheckPuzzleCanPlace(item));
        return fits || count < (PuzzleHolderData.Locked ? 1 : 2);
    }

    // ---- how it is kept ----

    /// <summary>The whole game as one line.</summary>
    public string Archive() =>
        $"{ChessboardData.Serialize()}|{PuzzlesRootData.Serialize()}|{PuzzleHolderData.Serialize()}|{BaseData.Serialize()}"
            + $"|{IsPlace}|{CurrentGameMode.Archive()}";

    /// <summary>Goes on with a game that was kept. Answers false, and leaves the board empty, when it can't be read.</summary>
    public bool LoadArchive(string archive)
    {
        var parts = archive.Split('|');
        if (parts.Length < 5 || !Read(parts))
        {
            if (archive != "") Log.Warn("GameManager.LoadArchive: invalid archiveString -- " + archive);
            Reset();
            return false;
        }
        GameStart = true;
        CheckPuzzleCanPlace();
        CheckGamStatus();
        return true;
    }

    private bool Read(string[] parts)
    {
        GameMode? mode = new GameMode_Normal(this);
        if (parts.Length > 6)
            mode = int.TryParse(parts[5], out var id) && Tables.GetBlockJourneyLevelById(id) is { } row
                ? GameMode_Journey.Create(this, row)
                : null;
        if (mode is null || GameBaseData.Deserialize(parts[3]) is not { } score) return false;
        (CurrentGameMode, BaseData, IsPlace) = (mode, score, parts[4] == bool.TrueString);
        return ChessboardData.Deserialize(parts[0]) && PuzzlesRootData.Deserialize(parts[1], Tables.Puzzles, Random, mode.PieceColor)
            && PuzzleHolderData.Deserialize(parts[2], Tables.Puzzles) && (parts.Length < 7 || mode.DeserializeProgress(parts[6]));
    }

    private void Reset()
    {
        (CurrentGameMode, BaseData, IsPlace) = (new GameMode_Normal(this), new(), false);
        ChessboardData.Reset();
        PuzzlesRootData.Reset();
        PuzzleHolderData.PuzzleItemData.SetEmpty();
    }

    private void Begin(IReadOnlyList<PuzzleData> first)
    {
        GameStart = true;
        if (first.Count == 0)
        {
            Deal();
            return;
        }
        PuzzlesRootData.SetPuzzlesRootData(first, Random, CurrentGameMode.PieceColor);
        BaseData.StartNewRound();
        CheckPuzzleCanPlace();
        StartNewRound?.Invoke();
    }

    private void CheckGamStatus()
    {
        if (!TryFinishGame() && PuzzlesRootData.IsEmpty()) Deal();
    }

    /// <summary>A round that fits nowhere ends the game at once.</summary>
    private void Deal()
    {
        BaseData.StartNewRound();
        PuzzlesRootData.SetPuzzlesRootData(CurrentGameMode.GeneratePuzzles(generator), Random, CurrentGameMode.PieceColor);
        CurrentGameMode.AfterGeneratePuzzles();
        CheckPuzzleCanPlace();
        StartNewRound?.Invoke();
        TryFinishGame();
    }

    private bool TryFinishGame()
    {
        if (!GameStart) return true;
        var success = CurrentGameMode.IsGameSuccess();
        if (!success && !CurrentGameMode.IsGameFailed()) return false;
        FinishGame(success);
        return true;
    }

    private void EraseAll()
    {
        ChessboardData.EraseAll();
        CurrentGameMode.OnEraseAll(ChessboardData.Erased);
        CheckPuzzleCanPlace();
        ErasedAll?.Invoke();
    }

    private void CheckPuzzleCanPlace()
    {
        PuzzlesRootData.CheckPuzzleCanPlace(ChessboardData);
        PuzzleHolderData.PuzzleItemData.CheckPuzzleCanPlace(ChessboardData);
    }

    private void SetRotateMode(bool on)
    {
        if (on == RotateMode) return;
        RotateMode = on;
        if (!on)
            foreach (var item in GetCurrentPuzzles()) item.ResetRotation();
        ChangeRotateMode?.Invoke();
    }
}

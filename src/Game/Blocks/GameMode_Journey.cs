using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>A level with a target.</summary>
public abstract class GameMode_Journey(GameManager game, BlockJourneyLevel_Data row) : GameMode(game)
{
    protected BlockJourneyLevel_Data Row => row;

    public override string ArchiveKey => PrefKeys.ArchiveKey_Journey;

    /// <summary>Creates the mode for a level's kind of target. Returns null if the target is invalid.</summary>
    public static GameMode_Journey? Create(GameManager game, BlockJourneyLevel_Data row)
    {
        GameMode_Journey? mode = (GameModeType)row.target switch
        {
            GameModeType.Journey_CollectProp => new GameMode_Journey_CollectProp(game, row),
            GameModeType.Journey_AchieveScore => new GameMode_Journey_AchieveScore(game, row),
            GameModeType.Journey_EraseCellsCount => new GameMode_Journey_EraseCellsCount(game, row),
            _ => null,
        };
        if (mode?.ParseTargetParams(row.targetParams ?? "") == true) return mode;
        Log.Warn($"The target of level {row.ID} of the blocks is invalid: {row.targetParams}");
        return null;
    }

    /// <summary>Describes what the player still needed to win, for the dialog after a loss.</summary>
    public abstract LossSummary LossSummary { get; }

    /// <summary>Returns false if the target certainly can't be reached with these filled cells. True doesn't guarantee that it can.</summary>
    public virtual bool CanBeWon(ulong cells) => true;

    /// <summary>Reads <see cref="BlockJourneyLevel_Data.targetParams"/>. Returns false if they are invalid.</summary>
    protected abstract bool ParseTargetParams(string text);

    protected abstract string SerializeProgress();

    public sealed override string Archive() => $"{row.ID}|{SerializeProgress()}|";
}

/// <summary>The target is a score. The parameter is the score, such as "500".</summary>
public sealed class GameMode_Journey_AchieveScore(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    public int Target { get; private set; }

    public override GameModeType ModeType => GameModeType.Journey_AchieveScore;
    public override double Progress => Game.CurrentScore / (double)Target;
    public override bool IsGameSuccess() => Game.CurrentScore >= Target;
    public override LossSummary LossSummary => new([], "point to go", "points to go") { Count = Target - Game.CurrentScore };

    /// <summary>Adds a point for each hit of a bomb.</summary>
    public override void OnEraseAll(EraseInfo erased) => Game.BaseData.CurrentScore += erased.eraseAllCount;

    protected override bool ParseTargetParams(string text)
    {
        Target = float.TryParse(text, CultureInfo.InvariantCulture, out var score) ? (int)score : 0;
        return Target > 0;
    }

    /// <summary>Isn't read again, since <see cref="GameBaseData"/> contains the score.</summary>
    protected override string SerializeProgress() => $"{Game.CurrentScore}";
}

/// <summary>
/// The target is a number of gems. For instance, "1-3,4-2_0,2" means three gems of kind 1 and two of kind 4, and that each round brings up to two
/// gems.
/// </summary>
public sealed class GameMode_Journey_CollectProp(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    private const int GemKindCount = CellData.JOURNEY_ANNEXE_TYPE_COUNT;

    private int minGemsPerRound, maxGemsPerRound;

    // The numbers of gems by kind. Index 0 is kind 1.
    public int[] Target { get; } = new int[GemKindCount];
    public int[] Current { get; } = new int[GemKindCount];

    public override GameModeType ModeType => GameModeType.Journey_CollectProp;
    public override double Progress => Current.Sum() / (double)Target.Sum();
    public override LossSummary LossSummary => new([.. Enumerable.Range(0, GemKindCount).SelectMany(GetMissingGems)], "to go", "to go");

    public override bool IsGameSuccess()
    {
        for (var i = 0; i < GemKindCount; i++)
            if (Current[i] < Target[i]) return false;
        return true;
    }

    /// <summary>Returns a picture for each gem of a kind that the player still needs.</summary>
    private IEnumerable<Picture> GetMissingGems(int kind) =>
        Enumerable.Repeat<Picture>(Cell.GetGemSprite((CellAnnexe)(kind + 1)), Math.Max(Target[kind] - Current[kind], 0));

    public override void OnPuzzleItemPlaced(EraseInfo erased, bool isRotated) => OnEraseAll(erased);

    public override void OnEraseAll(EraseInfo erased)
    {
        for (var i = 0; i < GemKindCount; i++) Current[i] += erased.eraseAnnexesCount[i + 1];
    }

    /// <summary>Adds gems to some of the new pieces. Only kinds that the player still needs and that the board has too few of are added.</summary>
    public override void AfterGeneratePuzzles()
    {
        var board = Game.ChessboardData.GetChessboardGEMCount();
        var needed = Enumerable.Range(0, GemKindCount).Where(kind => board[kind + 1] < Target[kind] - Current[kind]).ToArray();
        var items = Game.PuzzlesRootData.PuzzleItemsData.Where(static item => !item.IsEmpty).ToArray();
        var count = Math.Min(Game.Random.Next(minGemsPerRound, maxGemsPerRound + 1), items.Length);
        if (needed.Length == 0) return;
        Game.Random.Shuffle(items);
        foreach (var item in items.Take(count))
        {
            var cells = item.CellsData.Where(static cell => cell.IsFilled).ToArray();
            var cell = cells[Game.Random.Next(cells.Length)];
            var kind = needed[Game.Random.Next(needed.Length)];
            item.AddAnnexe(new((CellAnnexe)(kind + 1), cell.PositionX, cell.PositionY));
        }
    }

    public override bool DeserializeProgress(string text)
    {
        if (PuzzleText.ParseNumbers(text, ',') is not { Length: GemKindCount } counts) return false;
        counts.CopyTo(Current, 0);
        return true;
    }

    protected override string SerializeProgress() => string.Join(',', Current);

    protected override bool ParseTargetParams(string text)
    {
        if (text.Split('_') is not [var gems, var range]) return false;
        if (PuzzleText.ParseNumbers(range, ',') is not [var min and >= 0, var max] || max < min) return false;
        foreach (var gem in gems.Split(','))
        {
            if (PuzzleText.ParseNumbers(gem, '-') is not [var kind and >= 1 and <= GemKindCount, var count and > 0]) return false;
            Target[kind - 1] = count;
        }
        minGemsPerRound = min;
        maxGemsPerRound = max;
        return true;
    }
}

/// <summary>
/// The target is a number of cleared cells, and the pieces are fixed. For instance, "24_10-0,5-1" means 24 cells with shape 10, and shape 5 rotated
/// once.
/// </summary>
public sealed class GameMode_Journey_EraseCellsCount(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    private List<PuzzleData> undealtPieces = [];

    public int Target { get; private set; }
    public int Current { get; private set; }

    /// <summary>The pieces for the next rounds.</summary>
    public IReadOnlyList<PuzzleData> UndealtPieces => undealtPieces;

    /// <summary>The remaining pieces by round, beginning with the current one.</summary>
    public IEnumerable<PuzzleData[]> RemainingRounds =>
        UndealtPieces.Chunk(PuzzlesRootData.PUZZLES_COUNT).Prepend([.. Game.GetCurrentPuzzles().Select(static item => item.PuzzleData!)]);

    /// <summary>The number of remaining pieces in all rounds.</summary>
    public int ResiduePuzzles => undealtPieces.Count + Game.GetCurrentPuzzles().Count();

    /// <summary>The configured number of rotations, less those that the player has used. Only stored: further rotations aren't prevented.</summary>
    public int RotationsLeft { get; private set; } = row.rotateCount;

    public override GameModeType ModeType => GameModeType.Journey_EraseCellsCount;
    public override double Progress => Current / (double)Target;
    public override bool HasFixedPieces => true;
    public override int? PieceColor => Game.ChessboardData.ColorsId;
    public override bool IsGameSuccess() => Current >= Target;
    public override LossSummary LossSummary => new([], "square to go", "squares to go") { Count = Target - Current };
    public override bool IsGameFailed() => Game.GetCurrentPuzzles().Any() ? !Game.CheckCanPlace() : undealtPieces.Count == 0;

    /// <summary>
    /// Whether the remaining pieces can reach the target on an empty board. During the game, a bomb is only refused if they certainly can't. After a
    /// loss, a bomb is only offered if a solution was found.
    /// </summary>
    public override bool CanPlayOn
    {
        get
        {
            // The solver doesn't know covers.
            if (Game.ChessboardData.HasCoveredCells) return true;
            return Game.GameStart ? CanBeWon(0) : BlockSolver.Solve(0, RemainingRounds).Erased >= Target - Current;
        }
    }

    public override bool CanBeWon(ulong cells) => BlockSolver.CanErase(cells, [.. RemainingRounds.SelectMany(static round => round)], Target - Current);

    public override IReadOnlyList<PuzzleData> GeneratePuzzles(PuzzleGeneratorD generator)
    {
        var next = undealtPieces.Take(PuzzlesRootData.PUZZLES_COUNT).ToArray();
        undealtPieces.RemoveRange(0, next.Length);
        return next;
    }

    public override void OnPuzzleItemPlaced(EraseInfo erased, bool isRotated)
    {
        Current += erased.eraseCellsCount;
        if (isRotated) RotationsLeft--;
    }

    public override bool DeserializeProgress(string text)
    {
        if (PuzzleText.ParseNumbers(text, ',') is not [var current, var piecesLeft, var rotationsLeft]) return false;
        if (piecesLeft < 0 || piecesLeft > undealtPieces.Count) return false;
        Current = current;
        RotationsLeft = rotationsLeft;
        undealtPieces = undealtPieces[^piecesLeft..];
        return true;
    }

    protected override string SerializeProgress() => $"{Current},{undealtPieces.Count},{RotationsLeft}";

    protected override bool ParseTargetParams(string text)
    {
        if (text.Split('_') is not [var cells, var shapes]) return false;
        if (!int.TryParse(cells, CultureInfo.InvariantCulture, out var target) || target < 1) return false;
        Target = target;
        foreach (var shape in shapes.Split(','))
        {
            if (PuzzleText.ParseNumbers(shape, '-') is not [var id, var rotations]) return false;
            if (Game.Tables.Puzzles.GetPuzzle(id, rotations) is not { } puzzle) return false;
            undealtPieces.Add(puzzle);
        }
        return true;
    }
}

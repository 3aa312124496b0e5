using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>A level with something to reach.</summary>
public abstract class GameMode_Journey(GameManager game, BlockJourneyLevel_Data row) : GameMode(game)
{
    protected BlockJourneyLevel_Data Row => row;

    public override string ARCHIVE_KEY => PrefKeys.ArchiveKey_Journey;

    /// <summary>None when nobody could say what is to be reached.</summary>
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
        Log.Warn($"Level {row.ID} of the blocks has no target that can be read: {row.targetParams}");
        return null;
    }

    /// <summary>What is still to be reached.</summary>
    public abstract LossSummary LossSummary { get; }

    /// <summary>Whether the target can be reached from these squares on. Only a no is sure.</summary>
    public virtual bool CanBeWon(ulong cells) => true;

    protected abstract bool ParseTargetParams(string text);
    protected abstract string SerializeProgress();

    public sealed override string Archive() => $"{row.ID}|{SerializeProgress()}|";
}

/// <summary>Reach a score: "500".</summary>
public sealed class GameMode_Journey_AchieveScore(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    public int Target { get; private set; }

    public override GameModeType ModeType => GameModeType.Journey_AchieveScore;
    public override double Progress => Game.CurrentScore / (double)Target;
    public override bool IsGameSuccess() => Game.CurrentScore >= Target;
    public override LossSummary LossSummary => new([], "point to go", "points to go") { Count = Target - Game.CurrentScore };

    /// <summary>Each hit of a bomb is a point.</summary>
    public override void OnEraseAll(EraseInfo erased) => Game.BaseData.CurrentScore += erased.eraseAllCount;

    protected override bool ParseTargetParams(string text) => (Target = float.TryParse(text, CultureInfo.InvariantCulture, out var score) ? (int)score : 0) > 0;

    /// <summary>It stands among the points already.</summary>
    protected override string SerializeProgress() => $"{Game.CurrentScore}";
}

/// <summary>Collect gems: "1-3,4-2_0,2" asks for three of kind 1 and two of kind 4, of which up to two come with each round.</summary>
public sealed class GameMode_Journey_CollectProp(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    private const int Kinds = CellData.JOURNEY_ANNEXE_TYPE_COUNT;

    private int mGenerateGEMCountMin, mGenerateGEMCountMax;

    // By kind, from 1 on at 0
    public int[] Target { get; } = new int[Kinds];
    public int[] Current { get; } = new int[Kinds];

    public override GameModeType ModeType => GameModeType.Journey_CollectProp;
    public override double Progress => Current.Sum() / (double)Target.Sum();
    public override LossSummary LossSummary => new(
        [.. Enumerable.Range(0, Kinds).SelectMany(kind =>
            Enumerable.Repeat((Picture)Cell.GetGemSprite((CellAnnexe)(kind + 1)), Math.Max(Target[kind] - Current[kind], 0)))],
        "to go", "to go");

    public override bool IsGameSuccess()
    {
        for (var i = 0; i < Kinds; i++)
            if (Current[i] < Target[i]) return false;
        return true;
    }

    public override void OnPuzzleItemPlaced(EraseInfo erased, bool turned) => OnEraseAll(erased);

    public override void OnEraseAll(EraseInfo erased)
    {
        for (var i = 0; i < Kinds; i++) Current[i] += erased.eraseAnnexesCount[i + 1];
    }

    /// <summary>Some of the new pieces carry a gem that is still needed, and of which the board has too few.</summary>
    public override void AfterGeneratePuzzles()
    {
        var board = Game.ChessboardData.GetChessboardGEMCount();
        var needed = Enumerable.Range(0, Kinds).Where(kind => board[kind + 1] < Target[kind] - Current[kind]).ToArray();
        var items = Game.PuzzlesRootData.PuzzleItemsData.Where(static item => !item.IsEmpty).ToArray();
        var count = Math.Min(Game.Random.Next(mGenerateGEMCountMin, mGenerateGEMCountMax + 1), items.Length);
        if (needed.Length == 0) return;
        Game.Random.Shuffle(items);
        foreach (var item in items.Take(count))
        {
            var cells = item.CellsData.Where(static cell => cell.IsFilled).ToArray();
            var cell = cells[Game.Random.Next(cells.Length)];
            item.AddAnnexe(new((CellAnnexe)(needed[Game.Random.Next(needed.Length)] + 1), cell.PositionX, cell.PositionY));
        }
    }

    public override bool DeserializeProgress(string text)
    {
        if (PuzzleText.Numbers(text, ',') is not { Length: Kinds } counts) return false;
        counts.CopyTo(Current, 0);
        return true;
    }

    protected override string SerializeProgress() => string.Join(',', Current);

    protected override bool ParseTargetParams(string text)
    {
        if (text.Split('_') is not [var gems, var range] || PuzzleText.Numbers(range, ',') is not [var min and >= 0, var max] || max < min) return false;
        foreach (var gem in gems.Split(','))
        {
            if (PuzzleText.Numbers(gem, '-') is not [var kind and >= 1 and <= Kinds, var count and > 0]) return false;
            Target[kind - 1] = count;
        }
        (mGenerateGEMCountMin, mGenerateGEMCountMax) = (min, max);
        return true;
    }
}

/// <summary>Erase squares with pieces that are fixed: "24_10-0,5-1" asks for 24, with shape 10 as it is and shape 5 turned once.</summary>
public sealed class GameMode_Journey_EraseCellsCount(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    private List<PuzzleData> pieces = [];

    public int Target { get; private set; }
    public int Current { get; private set; }
    /// <summary>Those that weren't dealt yet.</summary>
    public IReadOnlyList<PuzzleData> PuzzlesToGenerate => pieces;
    /// <summary>The pieces that are left, as they come: first what is on offer.</summary>
    public IEnumerable<PuzzleData[]> RemainingRounds =>
        PuzzlesToGenerate.Chunk(PuzzlesRootData.PUZZLES_COUNT).Prepend([.. Game.GetCurrentPuzzles().Select(static item => item.PuzzleData!)]);
    /// <summary>How many pieces are left in all.</summary>
    public int ResiduePuzzles => pieces.Count + Game.GetCurrentPuzzles().Count();
    /// <summary>How many may still be placed turned.</summary>
    public int ResidueRewardCount { get; private set; } = row.rotateCount;

    public override GameModeType ModeType => GameModeType.Journey_EraseCellsCount;
    public override double Progress => Current / (double)Target;
    public override bool HasFixedPieces => true;
    public override int? PieceColor => Game.ChessboardData.ColorsId;
    public override bool IsGameSuccess() => Current >= Target;
    public override LossSummary LossSummary => new([], "square to go", "squares to go") { Count = Target - Current };
    public override bool IsGameFailed() => Game.GetCurrentPuzzles().Any() ? !Game.CheckCanPlace() : pieces.Count == 0;

    /// <summary>
    /// On an empty board the pieces that are left have to fill whole lines by themselves. In play a bomb is refused only where they surely
    /// can't; who has lost is offered one only where a way is known.
    /// </summary>
    public override bool CanPlayOn =>
        Game.ChessboardData.HasBattens || (Game.GameStart ? CanBeWon(0) : BlockSolver.Solve(0, RemainingRounds).Erased >= Target - Current);

    public override bool CanBeWon(ulong cells) => BlockSolver.CanErase(cells, [.. RemainingRounds.SelectMany(static round => round)], Target - Current);

    public override IReadOnlyList<PuzzleData> GeneratePuzzles(PuzzleGeneratorD generator)
    {
        var next = pieces.Take(PuzzlesRootData.PUZZLES_COUNT).ToArray();
        pieces.RemoveRange(0, next.Length);
        return next;
    }

    public override void OnPuzzleItemPlaced(EraseInfo erased, bool turned)
    {
        Current += erased.eraseCellsCount;
        if (turned) ResidueRewardCount--;
    }

    public override bool DeserializeProgress(string text)
    {
        if (PuzzleText.Numbers(text, ',') is not [var current, var left, var turns] || left < 0 || left > pieces.Count) return false;
        (Current, ResidueRewardCount, pieces) = (current, turns, pieces[^left..]);
        return true;
    }

    protected override string SerializeProgress() => $"{Current},{pieces.Count},{ResidueRewardCount}";

    protected override bool ParseTargetParams(string text)
    {
        if (text.Split('_') is not [var cells, var shapes] || !int.TryParse(cells, CultureInfo.InvariantCulture, out var target) || target < 1) return false;
        Target = target;
        foreach (var shape in shapes.Split(','))
        {
            if (PuzzleText.Numbers(shape, '-') is not [var id, var turns] || Game.Tables.Puzzles.GetPuzzle(id, turns) is not { } puzzle) return false;
            pieces.Add(puzzle);
        }
        return true;
    }
}

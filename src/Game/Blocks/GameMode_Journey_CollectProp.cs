namespace Quillet.Game.Blocks;

/// <summary>
/// A level in which the player must collect gems. The target "1-3,4-2_0,2" means three gems of kind 1 and two of kind 4. Up to two gems are added in
/// each round.
/// </summary>
public sealed class GameMode_Journey_CollectProp(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    private const int GemKindCount = CellData.JOURNEY_ANNEXE_TYPE_COUNT;

    private int minGemsPerRound, maxGemsPerRound;

    // The number of gems of each kind that the player must collect, and has collected. Index 0 stands for kind 1.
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

    public override void OnPuzzleItemPlaced(EraseInfo erased, bool isRotated) => OnEraseAll(erased);

    public override void OnEraseAll(EraseInfo erased)
    {
        for (var i = 0; i < GemKindCount; i++) Current[i] += erased.eraseAnnexesCount[i + 1];
    }

    /// <summary>Adds gems to some of the new pieces. Only adds kinds of which the player still needs more than the board contains.</summary>
    public override void AfterGeneratePuzzles()
    {
        var neededKinds = FindNeededKinds();
        var pieces = Game.PuzzlesRootData.PuzzleItemsData.Where(static item => !item.IsEmpty).ToArray();
        var gemCount = Math.Min(Game.Random.Next(minGemsPerRound, maxGemsPerRound + 1), pieces.Length);
        if (neededKinds.Length == 0) return;
        Game.Random.Shuffle(pieces);
        foreach (var piece in pieces.Take(gemCount)) AddRandomGem(piece, neededKinds);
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
        if (PuzzleText.ParseNumbers(range, ',') is not [var min, var max]) return false;
        if (min < 0 || max < min) return false;
        foreach (var gem in gems.Split(','))
        {
            if (PuzzleText.ParseNumbers(gem, '-') is not [var kind, var count]) return false;
            if (kind is < 1 or > GemKindCount || count < 1) return false;
            Target[kind - 1] = count;
        }
        minGemsPerRound = min;
        maxGemsPerRound = max;
        return true;
    }

    /// <summary>Returns the kinds of gems of which the player still needs more than the board contains. 0 stands for kind 1.</summary>
    private int[] FindNeededKinds()
    {
        var gemsOnBoard = Game.ChessboardData.GetChessboardGEMCount();
        return [.. Enumerable.Range(0, GemKindCount).Where(kind => gemsOnBoard[kind + 1] < Target[kind] - Current[kind])];
    }

    private void AddRandomGem(PuzzleItemData piece, int[] kinds)
    {
        var cells = piece.CellsData.Where(static cell => cell.IsFilled).ToArray();
        var cell = cells[Game.Random.Next(cells.Length)];
        var kind = kinds[Game.Random.Next(kinds.Length)];
        piece.AddAnnexe(new((CellAnnexe)(kind + 1), cell.PositionX, cell.PositionY));
    }

    /// <summary>Returns one picture for each gem of this kind that the player is still missing.</summary>
    private IEnumerable<Picture> GetMissingGems(int kind) =>
        Enumerable.Repeat<Picture>(Cell.GetGemSprite((CellAnnexe)(kind + 1)), Math.Max(Target[kind] - Current[kind], 0));
}

namespace Quillet.Game.Blocks;

/// <summary>
/// A level in which the player must collect gems. The target "1-3,4-2_0,2" means three gems of kind 1 and two of kind 4. Up to two gems are added in
/// each round.
/// </summary>
public sealed class GameMode_Journey_CollectProp(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    private const int GemKindCount = CellData.JOURNEY_ANNEXE_TYPE_COUNT;

    private int minGemsPerRound, maxGemsPerRound;

    // The number of gems of each kind that the player must collect, and has collected. GetGem returns the kind for an index.
    public int[] Target { get; } = new int[GemKindCount];
    public int[] Current { get; } = new int[GemKindCount];

    public override GameModeType ModeType => GameModeType.Journey_CollectProp;
    public override double Progress => Current.Sum() / (double)Target.Sum();
    public override LossSummary LossSummary => new([.. Enumerable.Range(0, GemKindCount).SelectMany(GetMissingGems)], "to go", "to go");

    /// <summary>Returns the kind of gem that an index in <see cref="Target"/> and <see cref="Current"/> stands for.</summary>
    public static CellAnnexe GetGem(int index) => CellAnnexe.Gem1 + index;

    public override bool IsGameSuccess()
    {
        for (var i = 0; i < GemKindCount; i++)
            if (Current[i] < Target[i]) return false;
        return true;
    }

    public override void OnPuzzleItemPlaced(EraseInfo erased, bool isRotated) => OnEraseAll(erased);

    public override void OnEraseAll(EraseInfo erased)
    {
        for (var i = 0; i < GemKindCount; i++) Current[i] += erased.eraseAnnexesCount[(int)GetGem(i)];
    }

    /// <summary>Adds gems to some of the new pieces. Only adds kinds of which the player still needs more than the board contains.</summary>
    public override void AfterGeneratePuzzles()
    {
        var neededGems = FindNeededGems();
        var filledSlots = Game.PuzzlesRootData.PuzzleItemsData.Where(static slot => !slot.IsEmpty).ToArray();
        var gemCount = Math.Min(Game.Random.Next(minGemsPerRound, maxGemsPerRound + 1), filledSlots.Length);
        if (neededGems.Length == 0) return;
        Game.Random.Shuffle(filledSlots);
        foreach (var slot in filledSlots.Take(gemCount)) AddRandomGem(slot, neededGems);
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

    /// <summary>Returns the kinds of gems of which the player still needs more than the board contains.</summary>
    private CellAnnexe[] FindNeededGems()
    {
        var gemsOnBoard = Game.ChessboardData.GetChessboardGEMCount();
        return [.. Enumerable.Range(0, GemKindCount).Where(i => gemsOnBoard[(int)GetGem(i)] < Target[i] - Current[i]).Select(GetGem)];
    }

    private void AddRandomGem(PuzzleItemData slot, CellAnnexe[] gems)
    {
        var cells = slot.CellsData.Where(static cell => cell.IsFilled).ToArray();
        var cell = cells[Game.Random.Next(cells.Length)];
        var gem = gems[Game.Random.Next(gems.Length)];
        slot.AddGem(new(gem, cell.PositionX, cell.PositionY));
    }

    /// <summary>Returns one picture for each gem that the player is still missing.</summary>
    /// <param name="index">The index of the kind of gem in <see cref="Target"/>.</param>
    private IEnumerable<Picture> GetMissingGems(int index) =>
        Enumerable.Repeat<Picture>(Cell.GetGemSprite(GetGem(index)), Math.Max(Target[index] - Current[index], 0));
}

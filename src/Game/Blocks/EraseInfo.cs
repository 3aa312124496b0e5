namespace Quillet.Game.Blocks;

/// <summary>What one placement, or one bomb, has erased.</summary>
public sealed class EraseInfo
{
    private const int Size = ChessboardData.CHESSBOARD_SIZE;

    public List<int> eraseLinesHorizontal { get; } = [];
    public List<int> eraseLinesVertical { get; } = [];
    /// <summary>How many hits a bomb made.</summary>
    public int eraseAllCount { get; internal set; }
    /// <summary>What the gems that were collected count, by kind.</summary>
    public int[] eraseAnnexesCount { get; } = new int[CellData.ANNEXE_TYPE_COUNT + 1];
    /// <summary>The squares that were hit, with what they had been, in the order of the wipe.</summary>
    public List<Hit> Hits { get; } = [];

    public int eraseLinesCount => eraseLinesHorizontal.Count + eraseLinesVertical.Count;
    public int eraseCellsCount => Size * eraseLinesCount - eraseLinesHorizontal.Count * eraseLinesVertical.Count;
    public bool HasGems => Array.Exists(eraseAnnexesCount, static count => count > 0);

    public void Reset()
    {
        eraseLinesHorizontal.Clear();
        eraseLinesVertical.Clear();
        eraseAllCount = 0;
        Array.Clear(eraseAnnexesCount);
        Hits.Clear();
    }
}

/// <summary>A square that was hit.</summary>
/// <param name="CellIndex">Its number on the board.</param>
/// <param name="IsHorizontal">Whether it went with a row.</param>
/// <param name="ColorId">The colour that it had.</param>
/// <param name="Gem">What was collected from it.</param>
/// <param name="CoverHits">How many hits its cover took before this one, which has hit only that; 0 for none.</param>
public readonly record struct Hit(int CellIndex, bool IsHorizontal, int ColorId, CellAnnexe Gem, int CoverHits)
{
    /// <summary>Whether what lay below the cover is still there.</summary>
    public bool IsCoverOnly => CoverHits > 0;
}

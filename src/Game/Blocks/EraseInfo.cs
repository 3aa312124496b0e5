namespace Quillet.Game.Blocks;

/// <summary>What a placed piece or a bomb has cleared.</summary>
public sealed class EraseInfo
{
    private const int BoardSize = ChessboardData.CHESSBOARD_SIZE;

    // The indices of the completed rows, and of the completed columns
    public List<int> eraseLinesHorizontal { get; } = [];
    public List<int> eraseLinesVertical { get; } = [];

    /// <summary>The number of cells that a bomb has hit. 0 if a piece has cleared the lines.</summary>
    public int eraseAllCount { get; internal set; }

    /// <summary>The number of collected gems. The index is the <see cref="CellAnnexe"/>.</summary>
    public int[] eraseAnnexesCount { get; } = new int[CellData.ANNEXE_TYPE_COUNT + 1];

    /// <summary>The cells that were hit, in that order. A covered cell can occur twice.</summary>
    public List<CellHit> Hits { get; } = [];

    public int eraseLinesCount => eraseLinesHorizontal.Count + eraseLinesVertical.Count;
    public int eraseCellsCount => BoardSize * eraseLinesCount - eraseLinesHorizontal.Count * eraseLinesVertical.Count;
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

/// <summary>A hit on a cell, with the cell's content before it.</summary>
/// <param name="CellIndex">The cell's index on the board.</param>
/// <param name="IsHorizontal">Whether the cell was cleared with a row, or else with a column.</param>
/// <param name="ColorId">The cell's colour.</param>
/// <param name="Gem">The collected gem.</param>
/// <param name="CoverHits">How many hits the cover needed before this one, or 0 if the cell wasn't covered.</param>
public readonly record struct CellHit(int CellIndex, bool IsHorizontal, int ColorId, CellAnnexe Gem, int CoverHits)
{
    /// <summary>Whether only the cover was hit, so that the cell is still filled.</summary>
    public bool IsCoverOnly => CoverHits > 0;
}

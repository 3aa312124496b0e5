namespace Quillet.Game.Blocks;

/// <summary>Contains the lines, cells and gems that a piece or a bomb has cleared.</summary>
public sealed class EraseInfo
{
    private const int BoardSize = ChessboardData.CHESSBOARD_SIZE;

    /// <summary>Effects are stronger if a piece clears at least this number of lines at once.</summary>
    private const int StrongEffectLines = 3;

    // The indices of the cleared rows and columns
    public List<int> eraseLinesHorizontal { get; } = [];
    public List<int> eraseLinesVertical { get; } = [];

    /// <summary>The number of cells that a bomb has hit, or 0 if no bomb was used.</summary>
    public int eraseAllCount { get; internal set; }

    /// <summary>The number of collected gems of each kind. The index is the <see cref="CellAnnexe"/>.</summary>
    public int[] eraseAnnexesCount { get; } = new int[CellData.ANNEXE_TYPE_COUNT + 1];

    /// <summary>The cells that were hit, in this order. A cell with a cover can occur twice.</summary>
    public List<CellHit> Hits { get; } = [];

    public int eraseLinesCount => eraseLinesHorizontal.Count + eraseLinesVertical.Count;
    public int eraseCellsCount => BoardSize * eraseLinesCount - eraseLinesHorizontal.Count * eraseLinesVertical.Count;
    public bool HasStrongEffects => eraseLinesCount >= StrongEffectLines;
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

/// <summary>A hit on a cell of the board, with the content that the cell had before the hit.</summary>
/// <param name="CellIndex">The index of the cell on the board.</param>
/// <param name="IsHorizontal">True if the cell was cleared with a row, false if with a column.</param>
/// <param name="ColorId">The colour of the cell.</param>
/// <param name="Gem">The gem that was collected.</param>
/// <param name="CoverHits">How many hits the cell's cover needed before this one, or 0 if there was no cover.</param>
public readonly record struct CellHit(int CellIndex, bool IsHorizontal, int ColorId, CellAnnexe Gem, int CoverHits)
{
    /// <summary>Whether the hit has only damaged the cover, so that the cell is still filled.</summary>
    public bool IsCoverOnly => CoverHits > 0;
}

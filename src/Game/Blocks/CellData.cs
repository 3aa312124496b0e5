namespace Quillet.Game.Blocks;

/// <summary>The content of a cell, combined with flags for previews and highlights. Saved games contain the flags of the content.</summary>
[Flags]
public enum CellState
{
    Empty = 0,
    Filled = 1,

    /// <summary>The dragged piece would fill this cell.</summary>
    PlacePreview = 2,

    /// <summary>The dragged piece would complete a line and clear this cell.</summary>
    ErasePreview = 4,

    /// <summary>The cell is highlighted, because the dragged piece fits only here, or because the tutorial asks the player to place a piece here.</summary>
    OnlyToPlace = 8,

    /// <summary>The cell belongs to a piece that fits nowhere on the board.</summary>
    CannotPlace = 16,

    /// <summary>The cell is filled and contains a gem. Consists of two flags.</summary>
    FilledAnnexe = 1024 + Filled,

    /// <summary>The cell is filled and has a cover. Consists of two flags.</summary>
    FilledOverlay = 2048 + Filled,
}

/// <summary>The kinds of gems that a cell can contain.</summary>
public enum CellAnnexe { Empty, Gem1, Gem2, Gem3, Gem4, Gem5, Gem6 }

/// <summary>The covers that a cell can have. The cover must be removed before the cell can be cleared.</summary>
public enum CellOverlay { Empty, Batten }

/// <summary>A cell of the board, or of a piece. It can contain a gem ("annexe") and have a cover ("overlay").</summary>
public sealed class CellData(int x, int y)
{
    /// <summary>The number of kinds of gems.</summary>
    public const int ANNEXE_TYPE_COUNT = 6;

    /// <summary>The number of kinds of gems that the player may have to collect in levels.</summary>
    public const int JOURNEY_ANNEXE_TYPE_COUNT = 5;

    private const CellState CoverFlag = CellState.FilledOverlay & ~CellState.Filled;

    public int PositionX => x;
    public int PositionY => y;
    public int Index => x + y * ChessboardData.CHESSBOARD_SIZE;

    public CellState State { get; private set; }
    public CellAnnexe AnnexeID { get; private set; }

    /// <summary>How many gems the player gets when the cell is cleared.</summary>
    public int AnnexeCount { get; private set; }

    public CellOverlay OverlayID { get; private set; }

    /// <summary>How often the cover must still be hit before it is removed.</summary>
    public int OverlayCount { get; private set; }

    public int OriginalColorID { get; set; }

    /// <summary>The colour of previews and highlights. It is the colour of the dragged piece.</summary>
    public int PreviewColorID { get; set; }

    /// <summary>Whether the cell contains a gem.</summary>
    public bool HasAnnexe => HasState(CellState.FilledAnnexe) && AnnexeID != CellAnnexe.Empty;

    /// <summary>Whether the cell has a cover.</summary>
    public bool HasOverlay => HasState(CellState.FilledOverlay) && OverlayID != CellOverlay.Empty;

    public bool IsFilled => HasState(CellState.Filled);

    public bool HasState(CellState state) => (State & state) == state;
    public void AddState(CellState state) => SetState(State | state);
    public void RemoveState(CellState state) => SetState(State & ~state);

    /// <summary>Sets a new state. If the new state doesn't include a gem or a cover, removes it from the cell.</summary>
    public void SetState(CellState state)
    {
        State = state;
        if (!HasOverlay)
        {
            OverlayID = CellOverlay.Empty;
            OverlayCount = 0;
        }
        if (!HasAnnexe)
        {
            AnnexeID = CellAnnexe.Empty;
            AnnexeCount = 0;
        }
    }

    public void SetCellData(CellData source)
    {
        OriginalColorID = source.OriginalColorID;
        PreviewColorID = source.PreviewColorID;
        SetCellData(source.State, source.AnnexeID, source.OverlayID, source.AnnexeCount, source.OverlayCount);
    }

    public void SetCellData(CellState state, CellAnnexe gem, CellOverlay cover, int gemCount, int coverHits)
    {
        AnnexeID = gem;
        AnnexeCount = gemCount;
        OverlayID = cover;
        OverlayCount = coverHits;
        SetState(state);
    }

    /// <summary>Adds a gem to the cell. Does nothing if the cell is empty.</summary>
    public void SetAnnexe(CellAnnexe gem, int count)
    {
        if (IsFilled) SetCellData(State | CellState.FilledAnnexe, gem, OverlayID, count, OverlayCount);
    }

    /// <summary>Clears the cell. If the cell has a cover, only hits the cover.</summary>
    public void Erase()
    {
        if (!HasOverlay)
        {
            SetState(CellState.Empty);
            return;
        }
        OverlayCount--;
        if (OverlayCount == 0) RemoveState(CoverFlag);
    }

    /// <summary>Returns the cell's content as a text. In a saved game, all cells with the same text form a group.</summary>
    public string GetDataKey()
    {
        var content = State & (CellState.FilledAnnexe | CellState.FilledOverlay);
        return $"{(int)content}-{(int)AnnexeID}-{AnnexeCount}-{(int)OverlayID}-{OverlayCount}-{OriginalColorID}";
    }

    /// <summary>Returns the colour for effects around a piece of the given colour.</summary>
    public static Color GetCellColor(int colorId) => colorId switch
    {
        0 => new(0.8f, 0.25f, 0.25f),
        2 => new(0.85f, 0.64f, 0.11f),
        3 => new(0.15f, 0.75f, 0.1f),
        4 => new(0.2f, 0.68f, 0.85f),
        5 => new(0.11f, 0.4f, 0.85f),
        6 => new(0.51f, 0.3f, 0.73f),
        _ => new(0.89f, 0.37f, 0.12f),
    };
}

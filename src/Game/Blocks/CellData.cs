namespace Quillet.Game.Blocks;

/// <summary>What a cell shows: its content, combined with previews and highlights.</summary>
[Flags]
public enum CellState
{
    Empty = 0,
    Filled = 1,

    /// <summary>The dragged piece would fill the cell.</summary>
    PlacePreview = 2,

    /// <summary>The dragged piece would clear the cell.</summary>
    ErasePreview = 4,

    /// <summary>The cell belongs to the only place for the dragged piece, or to the place that the tutorial explains.</summary>
    OnlyToPlace = 8,

    /// <summary>The cell belongs to a piece that fits nowhere on the board.</summary>
    CannotPlace = 16,

    Highlight = 32,
    OnlyToPlaceGuide = 256 + OnlyToPlace,

    /// <summary>Filled, with a gem.</summary>
    FilledAnnexe = 1024 + Filled,

    /// <summary>Filled, with a cover.</summary>
    FilledOverlay = 2048 + Filled,
}

/// <summary>The gem on a cell.</summary>
public enum CellAnnexe { Empty, Gem1, Gem2, Gem3, Gem4, Gem5, Gem6 }

/// <summary>A cover over a cell, which has to be removed before the cell can be cleared.</summary>
public enum CellOverlay { Empty, Batten }

/// <summary>A cell of the board, or of a piece. It can contain a gem ("annexe") and have a cover ("overlay").</summary>
public sealed class CellData(int x, int y)
{
    /// <summary>The number of kinds of gems.</summary>
    public const int ANNEXE_TYPE_COUNT = 6;

    /// <summary>The number of kinds that levels can ask for.</summary>
    public const int JOURNEY_ANNEXE_TYPE_COUNT = 5;

    public int PositionX => x;
    public int PositionY => y;
    public int Index => x + y * ChessboardData.CHESSBOARD_SIZE;

    public CellState State { get; private set; }
    public CellAnnexe AnnexeID { get; private set; }

    /// <summary>How many gems the player gets when the cell is cleared.</summary>
    public int AnnexeCount { get; private set; }

    public CellOverlay OverlayID { get; private set; }

    /// <summary>How many more hits remove the cover.</summary>
    public int OverlayCount { get; private set; }

    public int OriginalColorID { get; set; }

    /// <summary>The colour of previews and highlights, which is that of the dragged piece.</summary>
    public int PreviewColorID { get; set; }

    /// <summary>Whether there is a gem on the cell.</summary>
    public bool HasAnnexe => HasState(CellState.FilledAnnexe) && AnnexeID != CellAnnexe.Empty;

    /// <summary>Whether the cell is covered.</summary>
    public bool HasOverlay => HasState(CellState.FilledOverlay) && OverlayID != CellOverlay.Empty;

    public bool IsFilled => HasState(CellState.Filled);

    public bool HasState(CellState state) => (State & state) == state;
    public void AddState(CellState state) => SetState(State | state);
    public void RemoveState(CellState state) => SetState(State & ~state);

    /// <summary>Replaces the state. Removes a gem or a cover that the new state doesn't include.</summary>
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

    public void SetCellData(CellState state, CellAnnexe annexe, CellOverlay overlay, int annexeCount, int overlayCount)
    {
        AnnexeID = annexe;
        AnnexeCount = annexeCount;
        OverlayID = overlay;
        OverlayCount = overlayCount;
        SetState(state);
    }

    /// <summary>Adds a gem if the cell is filled.</summary>
    public void SetAnnexe(CellAnnexe annexe, int count)
    {
        if (IsFilled) SetCellData(State | CellState.FilledAnnexe, annexe, OverlayID, count, OverlayCount);
    }

    /// <summary>Clears the cell. If it is covered, only hits the cover.</summary>
    public void Erase()
    {
        if (!HasOverlay)
        {
            SetState(CellState.Empty);
            return;
        }
        OverlayCount--;
        if (OverlayCount == 0) SetState((State & ~CellState.FilledOverlay) | CellState.Filled);
    }

    /// <summary>Returns a text with the cell's content. Cells with the same key are stored as one group.</summary>
    public string GetDataKey()
    {
        var content = State & (CellState.FilledAnnexe | CellState.FilledOverlay);
        return $"{(int)content}-{(int)AnnexeID}-{AnnexeCount}-{(int)OverlayID}-{OverlayCount}-{OriginalColorID}";
    }

    /// <summary>Returns the colour for effects that match a piece.</summary>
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

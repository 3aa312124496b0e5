namespace Quillet.Game.Blocks;

/// <summary>What a square shows. The marks of a drag come and go over what lies there.</summary>
[Flags]
public enum CellState
{
    Empty = 0,
    Filled = 1,
    PlacePreview = 2,
    ErasePreview = 4,
    OnlyToPlace = 8,
    CannotPlace = 16,
    Highlight = 32,
    OnlyToPlaceGuid = 256 + OnlyToPlace,
    FilledAnnexe = 1024 + Filled,
    FilledOverlay = 2048 + Filled,
}

/// <summary>The gem on a square.</summary>
public enum CellAnnexe { Empty, Gem1, Gem2, Gem3, Gem4, Gem5, Gem6 }

/// <summary>What lies over a square, and has to be hit away first.</summary>
public enum CellOverlay { Empty, Batten }

/// <summary>A square of the board, or of a piece.</summary>
public sealed class CellData(int x, int y)
{
    /// <summary>How many kinds of gems there are, and how many of them levels ask for.</summary>
    public const int ANNEXE_TYPE_COUNT = 6, JOURNEY_ANNEXE_TYPE_COUNT = 5;

    public int PositionX => x;
    public int PositionY => y;
    public int Index => x + y * ChessboardData.CHESSBOARD_SIZE;

    public CellState State { get; private set; }
    public CellAnnexe AnnexeID { get; private set; }
    /// <summary>What the gem counts when it is collected.</summary>
    public int AnnexeCount { get; private set; }
    public CellOverlay OverlayID { get; private set; }
    /// <summary>How many hits it still takes.</summary>
    public int OverlayCount { get; private set; }
    public int OriginalColorID { get; set; }
    public int PreviewColorID { get; set; }

    public bool HasAnnexe => HasState(CellState.FilledAnnexe) && AnnexeID != CellAnnexe.Empty;
    public bool HasOverlay => HasState(CellState.FilledOverlay) && OverlayID != CellOverlay.Empty;
    public bool IsFilled => HasState(CellState.Filled);

    public bool HasState(CellState state) => (State & state) == state;
    public void AddState(CellState state) => SetState(State | state);
    public void RemoveState(CellState state) => SetState(State & ~state);

    public void SetState(CellState state)
    {
        State = state;
        if (!HasOverlay) (OverlayID, OverlayCount) = (CellOverlay.Empty, 0);
        if (!HasAnnexe) (AnnexeID, AnnexeCount) = (CellAnnexe.Empty, 0);
    }

    public void SetCellData(CellData other)
    {
        (OriginalColorID, PreviewColorID) = (other.OriginalColorID, other.PreviewColorID);
        SetCellData(other.State, other.AnnexeID, other.OverlayID, other.AnnexeCount, other.OverlayCount);
    }

    public void SetCellData(CellState state, CellAnnexe annexe, CellOverlay overlay, int annexeCount, int overlayCount)
    {
        (AnnexeID, AnnexeCount, OverlayID, OverlayCount) = (annexe, annexeCount, overlay, overlayCount);
        SetState(state);
    }

    /// <summary>Only a filled square takes one.</summary>
    public void SetAnnexe(CellAnnexe annexe, int count)
    {
        if (IsFilled) SetCellData(State | CellState.FilledAnnexe, annexe, OverlayID, count, OverlayCount);
    }

    /// <summary>Empties it, or takes a hit off what lies over it.</summary>
    public void Erase()
    {
        if (!HasOverlay) SetState(CellState.Empty);
        else if (--OverlayCount == 0) SetState((State & ~CellState.FilledOverlay) | CellState.Filled);
    }

    /// <summary>Squares with the same key are stored together.</summary>
    public string GetDataKey() =>
        $"{(int)(State & (CellState.FilledAnnexe | CellState.FilledOverlay))}-{(int)AnnexeID}-{AnnexeCount}-{(int)OverlayID}-{OverlayCount}-{OriginalColorID}";

    /// <summary>The colour of a piece, for what sweeps over the board.</summary>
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

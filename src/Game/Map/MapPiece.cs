namespace Quillet.Game;

/// <summary>
/// A piece of a <see cref="LongMap"/>. It creates the next pieces when its ends come near the screen, and removes itself when it is far away.
/// </summary>
public abstract class MapPiece : Component
{
    public required LongMap ParentMap { get; init; }

    /// <summary>The index of the piece on the map, counted from 0 at the lower end.</summary>
    public required int Number { get; init; }

    /// <summary>
    /// The piece above this one, if it exists. It is looked up each time, because stored references would keep removed pieces in memory.
    /// </summary>
    public MapPiece? NextPiece => ParentMap.FindPiece(Number + 1);

    public MapPiece? PreviousPiece => ParentMap.FindPiece(Number - 1);

    /// <summary>The world position of the piece's upper end, where the next piece begins.</summary>
    public abstract Vec2 UpperEnd { get; }

    /// <summary>The world position of the piece's lower end.</summary>
    public virtual Vec2 LowerEnd => Node.WorldPosition;

    /// <summary>Called in every frame, and after the map has scrolled.</summary>
    public void OnPositionChanged()
    {
        var lowerZone = ParentMap.GetZone(LowerEnd);
        var upperZone = ParentMap.GetZone(UpperEnd);
        var isFarAway = lowerZone == upperZone && lowerZone != ScreenZone.Near;
        if (isFarAway)
        {
            ParentMap.RemovePiece(this);
            Node.Destroy();
            return;
        }
        if (upperZone == ScreenZone.Near && !NextPiece.Exists()) ParentMap.LoadNextPiece(this);
        if (lowerZone == ScreenZone.Near && !PreviousPiece.Exists()) ParentMap.LoadPreviousPiece(this);
        OnMoved();
    }

    /// <summary>Called after <see cref="OnPositionChanged"/>, unless the piece was removed.</summary>
    protected virtual void OnMoved() { }
}

/// <summary>Where a position is relative to the screen. Pieces of the map only exist near the screen.</summary>
public enum ScreenZone { FarBelow, Near, FarAbove }

namespace Quillet.Game;

/// <summary>
/// Base class of maps that are higher than the screen and scroll with a camera of their own. The map consists of <see cref="MapPiece"/>s, of
/// which only those near the screen exist.
/// </summary>
public abstract partial class LongMap : AdjustUI
{
    /// <summary>The layer that only the map's camera draws.</summary>
    public const int Layer = 1;

    /// <summary>Canvas units per world unit. Pieces are laid out in canvas units.</summary>
    public const float PixelsPerUnit = 64;

    // Heights of the camera's view in world units, the second for screens at least twice as high as wide.
    private const float ViewHeight = 20, TallViewHeight = 24;

    /// <summary>In world units. The width of the winding road with its levels, which must fit into narrow windows.</summary>
    private const float RoadWidth = 10.2f;

    /// <summary>The existing pieces by their number.</summary>
    private readonly SortedList<int, MapPiece> loadedPieces = [];

    /// <summary>Copy of the pieces for the loop in <see cref="Scroll"/>, which adds and removes pieces.</summary>
    private readonly List<MapPiece> piecesToUpdate = [];

    /// <summary>In pixels. Pieces that are farther away from the screen than this are removed.</summary>
    private float loadMargin;

    private bool isCurrentLevelVisible;

    public required Camera mapCamera { get; init; }

    /// <summary>Parent of the pieces' nodes.</summary>
    public required Node Content { get; init; }

    public IList<MapPiece> LoadedPieces => loadedPieces.Values;

    // ---- implemented by each map ----

    protected abstract int PieceCount { get; }

    /// <param name="position">World position of the piece's lower end.</param>
    protected abstract MapPiece CreatePiece(int number, Vec2 position);

    /// <summary>In world units.</summary>
    protected abstract float GetPieceHeight(int number);

    /// <summary>The node of the player's current level; null while its piece doesn't exist.</summary>
    protected abstract Node? CurrentLevelNode { get; }

    /// <summary>Scrolls back to the player's current level.</summary>
    public abstract void ResetOldPostion(float duration);

    // ---- used by the pieces ----

    public void AddPiece(MapPiece piece) => loadedPieces[piece.Number] = piece;

    public void RemovePiece(MapPiece piece)
    {
        if (loadedPieces.GetValueOrDefault(piece.Number) == piece) loadedPieces.Remove(piece.Number);
    }

    public ScreenZone GetZone(Vec2 position)
    {
        var y = GetScreenPosition(position).Y;
        if (y < -loadMargin) return ScreenZone.FarBelow;
        return y >= Stage.Screen.Size.Y + loadMargin ? ScreenZone.FarAbove : ScreenZone.Near;
    }

    /// <summary>Whether a position is above the height at which the camera shows the current level, a little below the middle of the screen.</summary>
    public bool IsAboveMiddle(Vec2 position) => GetScreenPosition(position).Y > Stage.Screen.Size.Y * (0.5f - CameraOffset);

    public void LoadNextPiece(MapPiece piece) => LoadNeighbour(piece, direction: 1);
    public void LoadPreviousPiece(MapPiece piece) => LoadNeighbour(piece, direction: -1);

    // ---- used by the scene ----

    public bool CurrentLevelIsVisible()
    {
        if (CurrentLevelNode is not { } level) return false;
        var y = GetScreenPosition(level.WorldPosition).Y;
        return y > 0 && y < Stage.Screen.Size.Y;
    }

    public Vec2 GetScreenPosition(Vec2 worldPoint) => mapCamera.ToScreen(worldPoint);
    public Vec2 GetWorldPoint(Vec2 screenPoint) => mapCamera.FromScreen(screenPoint);

    public MapPiece? FindPiece(int number) => loadedPieces.GetValueOrDefault(number);

    /// <summary>Creates the first piece and points the camera at it. The piece then creates its neighbours.</summary>
    /// <param name="getFocus">Returns the world position in the piece that the camera shows.</param>
    protected void BuildFrom(int number, Func<MapPiece, Vec2> getFocus)
    {
        var heightToWidth = Stage.Screen.HeightToWidth;
        mapCamera.ViewHeight = Math.Max(heightToWidth >= 2 ? TallViewHeight : ViewHeight, RoadWidth * heightToWidth);
        loadMargin = Math.Max(Stage.Screen.Size.X, Stage.Screen.Size.Y) * 0.75f;
        var piece = CreatePiece(number, Vec2.Zero);
        // The camera has to be in place before the piece is added: pieces out of view remove themselves.
        mapCamera.Position = (0, getFocus(piece).Y + mapCamera.RealViewHeight * CameraOffset);
        AddPiece(piece);
        Content.Add(piece.Node);
    }

    /// <summary>Removes all pieces.</summary>
    protected void Clear()
    {
        cameraTween?.Kill();
        glideSpeed = 0;
        while (Content.Children.Count > 0) Content.Children[^1].DestroyNow();
        loadedPieces.Clear();
    }

    /// <summary>Creates the piece above (1) or below (-1) another one, unless it exists already or the map ends there.</summary>
    private void LoadNeighbour(MapPiece piece, int direction)
    {
        var number = piece.Number + direction;
        if (number < 0 || number >= PieceCount || loadedPieces.ContainsKey(number)) return;
        var position = direction > 0 ? piece.UpperEnd : piece.LowerEnd - (0, GetPieceHeight(number));
        var neighbour = CreatePiece(number, position);
        AddPiece(neighbour);
        // Lower pieces are nearer and drawn in front. The index is set together with the parent, because a new piece adds its own neighbours at once.
        var index = piece.Node.Index + (direction < 0 ? 1 : 0);
        neighbour.Node.SetParent(Content, keepWorldPosition: false, index);
    }

    /// <summary>Receives every press that no button on the map takes, so that the whole map can be dragged.</summary>
    public sealed class TouchArea : Node
    {
        public TouchArea(string name) : base(name)
        {
            Layer = LongMap.Layer;
            Touchable = true;
        }

        protected override bool ContainsPoint(Vec2 point, Vec2 size) => true;
    }
}

/// <summary>Where a position lies: on the screen or near it, or so far away that pieces of the map aren't kept there.</summary>
public enum ScreenZone { FarBelow, Near, FarAbove }

/// <summary>
/// A piece of a <see cref="LongMap"/>. It creates its neighbours when its ends come near the screen, and removes itself when it is far away.
/// </summary>
public abstract class MapPiece : Component
{
    public required LongMap ParentMap { get; init; }

    /// <summary>The piece's index on the map, from 0 at the lower end.</summary>
    public required int Number { get; init; }

    /// <summary>The piece above, if it exists. Looked up each time: references between pieces would keep removed ones in memory.</summary>
    public MapPiece? NextPiece => ParentMap.FindPiece(Number + 1);

    public MapPiece? PreviousPiece => ParentMap.FindPiece(Number - 1);

    /// <summary>World position of the upper end, where the next piece begins.</summary>
    public abstract Vec2 UpperEnd { get; }

    /// <summary>World position of the lower end.</summary>
    public virtual Vec2 LowerEnd => Node.WorldPosition;

    /// <summary>Called in every frame, and when the map has scrolled.</summary>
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

    /// <summary>Called after <see cref="OnPositionChanged"/> if the piece still exists.</summary>
    protected virtual void OnMoved() { }
}

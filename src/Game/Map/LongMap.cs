namespace Quillet.Game;

/// <summary>
/// Base class of maps that are higher than the screen and scroll with their own camera. The map consists of <see cref="MapPiece"/>s. Only those near
/// the screen exist.
/// </summary>
public abstract partial class LongMap : AdjustUI
{
    /// <summary>The layer that only the map's camera draws.</summary>
    public const int Layer = 1;

    /// <summary>The number of canvas units per world unit. The pieces of the map use canvas units.</summary>
    public const float CanvasUnitsPerWorldUnit = 64;

    // The height of the camera's view in world units: on ordinary screens, and on those that are at least twice as high as wide.
    private const float ViewHeight = 20, TallViewHeight = 24;

    /// <summary>The width of the winding road with its levels, in world units. The road must fit into narrow windows.</summary>
    private const float RoadWidth = 10.2f;

    /// <summary>The pieces of the map that exist, by their number.</summary>
    private readonly SortedList<int, MapPiece> loadedPieces = [];

    /// <summary>The distance from the screen, in pixels, beyond which pieces of the map are removed.</summary>
    private float loadMargin;

    public required Camera mapCamera { get; init; }

    /// <summary>The parent of the map's pieces.</summary>
    public required Node Content { get; init; }

    public IList<MapPiece> LoadedPieces => loadedPieces.Values;

    // ---- implemented by each map ----

    protected abstract int PieceCount { get; }

    /// <summary>Creates a piece of the map.</summary>
    /// <param name="position">The world position of the piece's lower end.</param>
    protected abstract MapPiece CreatePiece(int number, Vec2 position);

    /// <summary>Returns the height of a piece of the map, in world units.</summary>
    protected abstract float GetPieceHeight(int number);

    /// <summary>The node of the player's current level; null while that part of the map doesn't exist.</summary>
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

    /// <summary>
    /// Returns whether a position is above the height at which the camera shows the current level, a little below the middle of the screen.
    /// </summary>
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

    /// <summary>Creates the first piece of the map and points the camera at it. The piece then creates its neighbours.</summary>
    /// <param name="getFocus">Returns the position in the piece that the camera shows, in world units.</param>
    protected void BuildFrom(int number, Func<MapPiece, Vec2> getFocus)
    {
        var heightToWidth = Stage.Screen.HeightToWidth;
        mapCamera.ViewHeight = Math.Max(heightToWidth >= 2 ? TallViewHeight : ViewHeight, RoadWidth * heightToWidth);
        loadMargin = Math.Max(Stage.Screen.Size.X, Stage.Screen.Size.Y) * 0.75f;
        var piece = CreatePiece(number, Vec2.Zero);
        // Move the camera before adding the piece, because pieces that are out of view remove themselves.
        mapCamera.Position = (0, getFocus(piece).Y + mapCamera.RealViewHeight * CameraOffset);
        AddPiece(piece);
        Content.Add(piece.Node);
    }

    /// <summary>Removes all pieces of the map.</summary>
    protected void Clear()
    {
        StopMotion();
        while (Content.Children.Count > 0) Content.Children[^1].DestroyNow();
        loadedPieces.Clear();
    }

    /// <summary>Creates the piece above (1) or below (-1) another one, unless that piece already exists or the map ends there.</summary>
    private void LoadNeighbour(MapPiece piece, int direction)
    {
        var number = piece.Number + direction;
        if (number < 0 || number >= PieceCount || loadedPieces.ContainsKey(number)) return;
        var position = direction > 0 ? piece.UpperEnd : piece.LowerEnd - (0, GetPieceHeight(number));
        var neighbour = CreatePiece(number, position);
        AddPiece(neighbour);
        // Lower pieces are nearer to the player, so they are drawn in front. The index is set together with the parent, because a new piece adds its
        // own neighbours at once.
        var index = piece.Node.Index + (direction < 0 ? 1 : 0);
        neighbour.Node.SetParent(Content, keepWorldPosition: false, index);
    }

    /// <summary>Receives all presses beside the map's buttons, so that the player can drag the map anywhere.</summary>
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

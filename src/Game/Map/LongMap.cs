namespace Quillet.Game;

/// <summary>
/// A map that is longer than the screen. It has a camera of its own, follows the finger and glides on; only the pieces near the screen
/// exist. A map derives from it, and its pieces from <see cref="MapPiece"/>.
/// </summary>
public abstract partial class LongMap : AdjustUI
{
    /// <summary>What only the map's camera sees.</summary>
    public const int Layer = 1;
    /// <summary>Pieces are laid out in the units of a screen that is 1280 of them high.</summary>
    public const float PixelsPerUnit = 64;

    private const float UsualView = 20, TallView = 24;
    /// <summary>So wide the road winds, with the levels on it. A narrow window shows all of that.</summary>
    private const float RoadRoom = 10.2f;

    private readonly SortedList<int, MapPiece> locationsList = [];
    private readonly List<MapPiece> present = [];
    private float spawnOffset;
    private bool currentLevelVisable;

    public required Camera mapCamera { get; init; }
    /// <summary>Holds the pieces.</summary>
    public required Node content { get; init; }

    public IList<MapPiece> LoadedPieces => locationsList.Values;

    // ---- what each map answers ----

    protected abstract int PieceCount { get; }
    /// <param name="place">Of its lower end, in the world.</param>
    protected abstract MapPiece CreatePiece(int number, Vec2 place);
    /// <summary>In the world's units.</summary>
    protected abstract float GetPieceHeight(int number);
    /// <summary>Where the player's level stands; none while that is far away.</summary>
    protected abstract Node? CurrentLevelNode { get; }
    /// <summary>Back to where the player has come to.</summary>
    public abstract void ResetOldPostion(float duration);

    // ---- what pieces ask ----

    public void AddLocation(MapPiece location) => locationsList[location.number] = location;

    public void RemoveLocation(MapPiece location)
    {
        if (locationsList.GetValueOrDefault(location.number) == location) locationsList.Remove(location.number);
    }

    /// <summary>1 for far below the screen, -1 for far above it, 0 for near.</summary>
    public int IsVisible(Vec2 position)
    {
        var y = GetScreenPosition(position).Y;
        return y < -spawnOffset ? 1 : y >= Stage.Screen.Size.Y + spawnOffset ? -1 : 0;
    }

    /// <summary>Above the height at which the player's level stands on arrival.</summary>
    public bool IsAboveMiddle(Vec2 position) => GetScreenPosition(position).Y > Stage.Screen.Size.Y * (0.5f - CameraOffset);

    public MapPiece? ShowNextLocation(MapPiece location) => ShowBeside(location, 1);
    public MapPiece? ShowPreviuosLocation(MapPiece location) => ShowBeside(location, -1);

    // ---- what the screen asks ----

    public bool CurrentLevelIsVisible() => CurrentLevelNode is { } level && GetScreenPosition(level.WorldPosition).Y is var y && y > 0 && y < Stage.Screen.Size.Y;
    public Vec2 GetScreenPosition(Vec2 worldPoint) => mapCamera.ToScreen(worldPoint);
    public Vec2 GetWorldPoint(Vec2 screenPoint) => mapCamera.FromScreen(screenPoint);

    public MapPiece? FindPiece(int number) => locationsList.GetValueOrDefault(number);

    /// <summary>The first piece, around which all others come by themselves.</summary>
    /// <param name="middle">Where the camera looks, seen from the piece.</param>
    protected void BuildFrom(int number, Func<MapPiece, Vec2> middle)
    {
        var tall = Stage.Screen.HeightToWidth;
        mapCamera.ViewHeight = Math.Max(tall >= 2 ? TallView : UsualView, RoadRoom * tall);
        spawnOffset = Math.Max(Stage.Screen.Size.X, Stage.Screen.Size.Y) * 0.75f;
        var piece = CreatePiece(number, Vec2.Zero);
        // First, since a piece out of sight goes at once.
        mapCamera.Position = (0, middle(piece).Y + mapCamera.RealViewHeight * CameraOffset);
        AddLocation(piece);
        content.Add(piece.Node);
    }

    /// <summary>Takes all pieces away.</summary>
    protected void Clear()
    {
        moving?.Kill();
        inertion = 0;
        while (content.Children.Count > 0) content.Children[^1].DestroyNow();
        locationsList.Clear();
    }

    private MapPiece? ShowBeside(MapPiece neighbour, int step)
    {
        var number = neighbour.number + step;
        if (number < 0 || number >= PieceCount) return null;
        if (locationsList.TryGetValue(number, out var known)) return known;
        var location = CreatePiece(number, step > 0 ? neighbour.nextLocationConnector : neighbour.previousLocationConnector - (0, GetPieceHeight(number)));
        AddLocation(location);
        // What is nearer lies in front. At once, since it brings its own neighbours along.
        location.Node.SetParent(content, keepPlace: false, neighbour.Node.Index + (step < 0 ? 1 : 0));
        return location;
    }

    /// <summary>Takes every press that nothing on the map takes.</summary>
    public sealed class TouchArea : Node
    {
        public TouchArea(string name) : base(name) => (Layer, Touchable) = (LongMap.Layer, true);

        protected override bool ContainsPoint(Vec2 local, Vec2 size) => true;
    }
}

/// <summary>A piece of a long map. It asks for its neighbours when its ends come near the screen, and goes when it has left.</summary>
public abstract class MapPiece : Component
{
    public required LongMap ParentMap { get; init; }
    /// <summary>Its place on the map, from 0 on.</summary>
    public required int number { get; init; }

    /// <summary>Asked for each time: a piece that knew its neighbours would keep all that have gone in memory, one by the other.</summary>
    public MapPiece? nextLocation => ParentMap.FindPiece(number + 1);
    public MapPiece? previousLocation => ParentMap.FindPiece(number - 1);

    /// <summary>Where the next one begins, in the world.</summary>
    public abstract Vec2 nextLocationConnector { get; }
    public virtual Vec2 previousLocationConnector => Node.WorldPosition;

    /// <summary>The map has moved.</summary>
    public void OnPositionChanged()
    {
        var (below, above) = (ParentMap.IsVisible(previousLocationConnector), ParentMap.IsVisible(nextLocationConnector));
        if (below == above && below != 0)
        {
            ParentMap.RemoveLocation(this);
            Node.Destroy();
            return;
        }
        if (above == 0 && !nextLocation.Exists()) ParentMap.ShowNextLocation(this);
        if (below == 0 && !previousLocation.Exists()) ParentMap.ShowPreviuosLocation(this);
        OnMoved();
    }

    /// <summary>It is still there, in another place on the screen.</summary>
    protected virtual void OnMoved() { }
}

namespace Quillet.Game.Postcards;

/// <summary>A location on the postcard event's map. It has a landscape, and a road with levels and a postcard, which are called stops.</summary>
public sealed class GoldPigMapLocation : MapPiece
{
    private const float ColorDuration = 1.2f;

    /// <summary>The tint of a location that the player hasn't reached yet.</summary>
    private static readonly Color LockedColor = "#c3cbe0";

    private readonly List<GoldPigMapLevel> loadedStops = [];
    private LocationGround ground = null!;
    private LocationRoad road = null!;

    /// <summary>The postcard album at the end of the road. Null except in the last location.</summary>
    private PostcardAlbum? album;

    public required GoldPigMapLocationData LocationData { get; init; }

    /// <summary>The point where the road continues in the next location, in the coordinates of this location. Null for the last location.</summary>
    public required Vec2? NextRoadPoint { get; init; }

    public IReadOnlyList<GoldPigMapLevel> Stops => loadedStops;
    public override Vec2 UpperEnd => Node.ToWorld((0, Layout.Height));

    /// <summary>The position of the postcard album at the end of the road, in world coordinates.</summary>
    public Vec2 AlbumPosition => Node.ToWorld(Layout.StopPositions[^1]);

    private GoldPigMapController Map => (GoldPigMapController)ParentMap;
    private LocationLayout Layout => LocationData.mapLocation;
    private List<GoldPigMapNodeData> StopData => LocationData.nodeDatas;

    public static GoldPigMapLocation Create(GoldPigMapController map, GoldPigMapLocationData data, Vec2? nextRoadPoint, Vec2 position)
    {
        var location = new GoldPigMapLocation { ParentMap = map, Number = data.Number, LocationData = data, NextRoadPoint = nextRoadPoint };
        _ = new Node($"Land{data.Number + 1}") { Position = position, Scale = Vec2.One / LongMap.CanvasUnitsPerWorldUnit, Components = [location] };
        return location;
    }

    /// <summary>Returns the node of a level, or null if the level is in another location.</summary>
    public GoldPigMapLevel? GetLevelBtn(int level) => loadedStops.Find(stop => stop.GetLevelIndex() == level);

    /// <summary>Returns a level's position in world coordinates. If the level is in another location, returns the middle of this one.</summary>
    public Vec2 GetLevelTrans(int level)
    {
        var stopIndex = StopData.FindIndex(stop => stop.AllLevelIndex == level);
        if (stopIndex < 0) stopIndex = LocationLayout.StopCount / 2;
        return Node.ToWorld(Layout.StopPositions[stopIndex]);
    }

    /// <summary>
    /// Shows how far the player has come: the location and the postcards in the album are coloured once the player reaches them, and the road is white up to
    /// the player's level.
    /// </summary>
    public void ShowProgress(bool atOnce)
    {
        var lastReached = StopData.FindLastIndex(Map.IsReached);
        var isReached = lastReached >= 0;
        var lastPassedStop = Map.HasPassed(this) ? lastReached + 1 : lastReached;
        road.ShowPassedPart(isReached ? lastPassedStop : null);
        album?.ShowProgress(Map.CurLevelIndex);
        var color = isReached ? Color.White : LockedColor;
        if (atOnce) ground.Color = color;
        else if (ground.Color != color) ground.ColorTo(color, ColorDuration);
    }

    protected override void OnCreate()
    {
        ground = new(Layout);
        Node.Add(ground);
        PreloadPictures();
        road = new(Layout, StopData.Count, NextRoadPoint);
        Node.Add(road);
        if (Number == 0) Node.Add(GoldPigMapLevel.CreateFirstCard());
        AddStops();
        if (NextRoadPoint is null) album = Node.Add(new PostcardAlbum(Map.Config) { Position = Layout.StopPositions[^1] });
        ShowProgress(atOnce: true);
        OnPositionChanged();
    }

    /// <summary>Starts to load the landscapes of this location and its neighbours before they become visible.</summary>
    private void PreloadPictures()
    {
        var halfScreenWidth = Map.GetWorldPoint(Stage.Screen.Size).X * LongMap.CanvasUnitsPerWorldUnit;
        foreach (var index in new[] { Layout.Index, Layout.Index + 1, Layout.Index - 1 })
            LocationLayout.All.ElementAtOrDefault(index)?.Ground.ReadAhead(halfScreenWidth);
    }

    /// <summary>Adds the stops to the road. Lower ones are drawn in front of higher ones.</summary>
    private void AddStops()
    {
        var stopLayer = Node.Add(new Node("Stops"));
        for (var i = StopData.Count - 1; i >= 0; i--)
        {
            var stop = GoldPigMapLevel.Create(Map, StopData[i]);
            stop.Node.Position = Layout.StopPositions[i];
            stopLayer.Add(stop.Node);
            loadedStops.Insert(0, stop);
        }
    }
}

namespace Quillet.Game.Postcards;

/// <summary>A section of the postcard event's map, called a land. It has a road with levels and a postcard.</summary>
public sealed class GoldPigMapLocation : MapPiece
{
    private const int AlbumRows = 3, AlbumColumns = 3;
    private const float DotSize = 11, RoadWidth = 14, ColorDuration = 1.2f;

    /// <summary>The tint of a map section that the player hasn't reached yet.</summary>
    private static readonly Color LockedColor = "#c3cbe0";

    private readonly List<GoldPigMapLevel> loadedStops = [];
    private readonly Line dottedRoad = new("Ahead") { Thickness = DotSize, DashLength = DotSize, GapLength = 17 };

    /// <summary>The part of the road that leads up to the player's level.</summary>
    private readonly Line passedRoad = new("Trodden") { Thickness = RoadWidth, Color = Color.White };

    private Land landPicture = null!;

    public required GoldPigMapLocationData LocationData { get; init; }

    /// <summary>The point where the road continues in the next section of the map, in the coordinates of this section. Null for the last section.</summary>
    public required Vec2? NextRoadPoint { get; init; }

    public IReadOnlyList<GoldPigMapLevel> Stops => loadedStops;
    public override Vec2 UpperEnd => Node.ToWorld((0, Layout.Height));

    /// <summary>The position of the postcard album at the end of the road, in world coordinates.</summary>
    public Vec2 AlbumPosition => Node.ToWorld(Layout.StopPositions[^1]);

    private GoldPigMapController Map => (GoldPigMapController)ParentMap;
    private GoldPigMapLand Layout => LocationData.mapLocation;
    private List<GoldPigMapNodeData> StopData => LocationData.nodeDatas;

    public static GoldPigMapLocation Create(GoldPigMapController map, GoldPigMapLocationData data, Vec2? nextRoadPoint, Vec2 position)
    {
        var location = new GoldPigMapLocation { ParentMap = map, Number = data.Number, LocationData = data, NextRoadPoint = nextRoadPoint };
        _ = new Node($"Land{data.Number + 1}") { Position = position, Scale = Vec2.One / LongMap.PixelsPerUnit, Components = [location] };
        return location;
    }

    /// <summary>Returns the node of a level on this section of the map, or null if the level is in another section.</summary>
    public GoldPigMapLevel? GetLevelBtn(int level) => loadedStops.Find(stop => stop.GetLevelIndex() == level);

    /// <summary>Returns a level's position in world coordinates. If the level is in another section of the map, returns the middle of this section.</summary>
    public Vec2 GetLevelTrans(int level)
    {
        var stopIndex = StopData.FindIndex(stop => stop.AllLevelIndex == level);
        if (stopIndex < 0) stopIndex = GoldPigMapLand.StopCount / 2;
        return Node.ToWorld(Layout.StopPositions[stopIndex]);
    }

    /// <summary>
    /// Shows how far the player has come: this section of the map is coloured once the player reaches it, and the road is white up to the player's level.
    /// </summary>
    public void ShowProgress(bool atOnce)
    {
        var lastReached = StopData.FindLastIndex(Map.IsReached);
        var isReached = lastReached >= 0;
        passedRoad.Points.Clear();
        if (isReached)
        {
            var lastStop = Map.HasPassed(this) ? lastReached + 1 : lastReached;
            passedRoad.Points.AddRange(Layout.GetRoadPoints(lastStop, NextRoadPoint));
        }
        var color = isReached ? Color.White : LockedColor;
        if (atOnce) landPicture.Color = color;
        else if (landPicture.Color != color) landPicture.ColorTo(color, ColorDuration);
    }

    protected override void OnCreate()
    {
        landPicture = new(Layout);
        Node.Add(landPicture);
        PreloadPictures();
        AddRoad();
        if (Number == 0) Node.Add(GoldPigMapLevel.CreateFirstCard());
        AddStops();
        if (NextRoadPoint is null) Node.Add(CreateAlbum());
        ShowProgress(atOnce: true);
        OnPositionChanged();
    }

    /// <summary>Starts to load the pictures of this map section and its neighbours before they become visible.</summary>
    private void PreloadPictures()
    {
        var halfScreenWidth = Map.GetWorldPoint(Stage.Screen.Size).X * LongMap.PixelsPerUnit;
        foreach (var index in new[] { Layout.Index, Layout.Index + 1, Layout.Index - 1 })
            GoldPigMapLand.All.ElementAtOrDefault(index)?.Ground.ReadAhead(halfScreenWidth);
    }

    private void AddRoad()
    {
        var lastStop = NextRoadPoint is null ? StopData.Count - 1 : StopData.Count;
        dottedRoad.Color = Layout.IsDark ? "#9fc0e4" : "#2f6ea0";
        dottedRoad.Points.AddRange(Layout.GetRoadPoints(lastStop, NextRoadPoint));
        Node.Add(dottedRoad);
        // On snow, the white road is only visible because of its shadow.
        Node.Add(new Line("Shade") { Points = passedRoad.Points, Thickness = RoadWidth + 4, Color = Theme.Ink.Fade(0.16f), Y = -3 });
        Node.Add(passedRoad);
    }

    /// <summary>Adds the levels and the postcard to the road. Lower ones are drawn in front of higher ones.</summary>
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

    /// <summary>Creates the postcard album at the end of the road. Postcards that the player hasn't reached yet are grey.</summary>
    private Panel CreateAlbum()
    {
        var album = new Panel("Album") { Picture = "ui/card-plain", Size = (472, 380), Position = Layout.StopPositions[^1] };
        var cardCount = Math.Min(Map.Config.PostCardCount, AlbumRows * AlbumColumns);
        for (var i = 0; i < cardCount; i++) album.Add(CreateAlbumCard(i));
        return album;
    }

    private Node CreateAlbumCard(int index)
    {
        var card = Map.Config.GetPostCard(index)!;
        var isReached = Map.CurLevelIndex >= card.StartAllLevelIndex;
        var picture = GoldPigMapLevel.CreateCardPicture("PostCard", isReached ? card.Icon : card.Icon + "_b");

        // Positions are relative to the middle of the album. The postcard in the middle has column 1 and row 1, because both are counted from 0.
        var column = index % AlbumColumns;
        var row = index / AlbumColumns;
        picture.Position = ((column - 1) * 136, (1 - row) * 104);
        picture.Scale = Vec2.One * 0.42f;
        picture.Rotation = index % 2 == 0 ? 3 : -3;
        return picture;
    }

    /// <summary>Draws the landscape of a map section. Its upper edge covers a part of the next section.</summary>
    private sealed class Land(GoldPigMapLand layout) : Node("Land")
    {
        protected override void Draw(Painter painter, Vec2 size)
        {
            // A landscape outside the screen isn't drawn, because its picture may not be loaded yet.
            if (!IsOnScreen(painter)) return;
            var scale = Math.Abs(painter.Matrix.M11);
            var halfScreenWidth = Stage.Screen.Size.X / scale / 2;
            layout.Ground.Draw(painter, Vec2.Zero, halfScreenWidth, Color);
        }

        private bool IsOnScreen(Painter painter)
        {
            const float margin = 100;
            var lowerEdge = painter.Matrix.M32;
            var upperEdge = layout.Height * painter.Matrix.M22 + lowerEdge;
            return Math.Max(lowerEdge, upperEdge) >= -margin && Math.Min(lowerEdge, upperEdge) <= Stage.Screen.Size.Y + margin;
        }
    }
}

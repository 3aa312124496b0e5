namespace Quillet.Game.Postcards;

/// <summary>A land, which is a section of the journey's map with a road, levels and a postcard.</summary>
public sealed class GoldPigMapLocation : MapPiece
{
    /// <summary>How many postcards each row and column of the album has.</summary>
    private const int AlbumColumns = 3;
    private const float DotSize = 11, RoadWidth = 14, ColorDuration = 1.2f;
    /// <summary>The tint of a land that the player hasn't reached yet.</summary>
    private static readonly Color LockedColor = "#c3cbe0";

    private readonly List<GoldPigMapLevel> loadedStops = [];
    private readonly Line dottedRoad = new("Ahead") { Thickness = DotSize, Dash = DotSize, Gap = 17 };
    /// <summary>The part of the road up to the player's level.</summary>
    private readonly Line passedRoad = new("Trodden") { Thickness = RoadWidth, Color = Color.White };
    private Land land = null!;

    public required GoldPigMapLocationData LocationData { get; init; }
    /// <summary>Where the road goes on in the next land, in the units of this one; null for the last land.</summary>
    public required Vec2? NextRoadPoint { get; init; }

    public IReadOnlyList<GoldPigMapLevel> Stops => loadedStops;
    public override Vec2 UpperEnd => Node.ToWorld((0, LocationData.mapLocation.height));

    private GoldPigMapController Map => (GoldPigMapController)ParentMap;

    public static GoldPigMapLocation Create(GoldPigMapController map, GoldPigMapLocationData data, Vec2? nextRoadPoint, Vec2 position)
    {
        var location = new GoldPigMapLocation { ParentMap = map, Number = data.number, LocationData = data, NextRoadPoint = nextRoadPoint };
        _ = new Node($"Land{data.number + 1}") { Position = position, Scale = Vec2.One / LongMap.PixelsPerUnit, Components = [location] };
        return location;
    }

    public GoldPigMapLevel? GetLevelBtn(int level) => loadedStops.Find(stop => stop.GetLevelIndex() == level);

    /// <summary>The position of the album at the end of the road, in the world.</summary>
    public Vec2 AlbumPosition => Node.ToWorld(LocationData.mapLocation.StopPositions[^1]);

    /// <summary>Returns a level's position in the world, or the middle of the land if the level isn't here.</summary>
    public Vec2 GetLevelTrans(int level)
    {
        var stop = LocationData.nodeDatas.FindIndex(node => node.AllLevelIndex == level);
        return Node.ToWorld(LocationData.mapLocation.StopPositions[stop < 0 ? GoldPigMapLand.StopCount / 2 : stop]);
    }

    /// <summary>Colours the land if the player has reached it, and the road up to the player's level.</summary>
    public void ShowProgress(bool atOnce)
    {
        var lastReached = LocationData.nodeDatas.FindLastIndex(Map.IsReached);
        var isReached = lastReached >= 0;
        passedRoad.Points.Clear();
        if (isReached)
            passedRoad.Points.AddRange(LocationData.mapLocation.GetRoadPoints(Map.HasPassed(this) ? lastReached + 1 : lastReached, NextRoadPoint));
        var color = isReached ? Color.White : LockedColor;
        if (atOnce) land.Color = color;
        else if (land.Color != color) land.ColorTo(color, ColorDuration);
    }

    protected override void OnCreate()
    {
        var layout = LocationData.mapLocation;
        land = new(layout);
        Node.Add(land);
        // Starts to load the pictures of the neighbouring lands before they are visible.
        var halfWidth = Map.GetWorldPoint(Stage.Screen.Size).X * LongMap.PixelsPerUnit;
        foreach (var index in new[] { layout.Index, layout.Index + 1, layout.Index - 1 })
            GoldPigMapLand.All.ElementAtOrDefault(index)?.Ground.ReadAhead(halfWidth);
        dottedRoad.Color = layout.dark ? "#9fc0e4" : "#2f6ea0";
        dottedRoad.Points.AddRange(layout.GetRoadPoints(LocationData.nodeDatas.Count - (NextRoadPoint is null ? 1 : 0), NextRoadPoint));
        Node.Add(dottedRoad);
        // Without a shadow, the white road couldn't be seen on snow.
        Node.Add(new Line("Shade") { Points = passedRoad.Points, Thickness = RoadWidth + 4, Color = Theme.Ink.Fade(0.16f), Y = -3 });
        Node.Add(passedRoad);
        if (Number == 0) Node.Add(GoldPigMapLevel.CreateFirstCard());
        var stopLayer = Node.Add(new Node("Stops"));
        for (var i = LocationData.nodeDatas.Count - 1; i >= 0; i--)
        {
            var stop = GoldPigMapLevel.Create(Map, LocationData.nodeDatas[i]);
            stop.Node.Position = layout.StopPositions[i];
            stopLayer.Add(stop.Node);
            loadedStops.Insert(0, stop);
        }
        if (NextRoadPoint is null) Node.Add(CreateAlbum(layout.StopPositions[^1]));
        ShowProgress(atOnce: true);
        OnPositionChanged();
    }

    /// <summary>Creates the album at the end of the road. Postcards that the player hasn't reached yet are grey.</summary>
    private Panel CreateAlbum(Vec2 position)
    {
        var album = new Panel("Album") { Picture = "ui/card-plain", Size = (472, 380), Position = position };
        for (var i = 0; i < Math.Min(Map.Config.PostCardCount, AlbumColumns * AlbumColumns); i++)
        {
            var card = Map.Config.GetPostCard(i)!;
            var isReached = Map.CurLevelIndex >= card.StartAllLevelIndex;
            var picture = GoldPigMapLevel.CreateCardPicture("PostCard", isReached ? card.Icon : card.Icon + "_b");
            picture.Position = ((i % AlbumColumns - 1) * 136, (1 - i / AlbumColumns) * 104);
            picture.Scale = Vec2.One * 0.42f;
            picture.Rotation = i % 2 == 0 ? 3 : -3;
            album.Add(picture);
        }
        return album;
    }

    /// <summary>The picture of a land. Its upper edge covers a part of the next land.</summary>
    private sealed class Land(GoldPigMapLand layout) : Node("Land")
    {
        protected override void Draw(Painter painter, Vec2 size)
        {
            // Lands outside the screen aren't drawn, since their pictures may not be loaded yet.
            const float margin = 100;
            var (bottom, top) = (painter.Matrix.M32, layout.height * painter.Matrix.M22 + painter.Matrix.M32);
            if (Math.Max(bottom, top) < -margin || Math.Min(bottom, top) > Stage.Screen.Size.Y + margin) return;
            layout.Ground.Draw(painter, Vec2.Zero, Stage.Screen.Size.X / Math.Abs(painter.Matrix.M11) / 2, Color);
        }
    }
}

namespace Quillet.Game.Postcards;

/// <summary>A land on the journey's map with its road, its levels and a postcard.</summary>
public sealed class GoldPigMapLocation : MapPiece
{
    private const int InAlbum = 3;
    private const float Dot = 11, Way = 14, LightTime = 1.2f;
    private static readonly Color Closed = "#c3cbe0";

    private readonly List<GoldPigMapLevel> mapBtns = [];
    private readonly Line ahead = new("Ahead") { Thickness = Dot, Dash = Dot, Gap = 17 }, trodden = new("Trodden") { Thickness = Way, Color = Color.White };
    private Land land = null!;

    public required GoldPigMapLocationData LocationData { get; init; }
    /// <summary>Where the road goes on above, seen from this land; none in the last.</summary>
    public required Vec2? NextRoadPoint { get; init; }

    public IReadOnlyList<GoldPigMapLevel> Stops => mapBtns;
    public override Vec2 nextLocationConnector => Node.ToWorld((0, LocationData.mapLocation.height));

    private GoldPigMapController Map => (GoldPigMapController)ParentMap;

    public static GoldPigMapLocation Create(GoldPigMapController map, GoldPigMapLocationData data, Vec2? beyond, Vec2 place)
    {
        var location = new GoldPigMapLocation { ParentMap = map, number = data.number, LocationData = data, NextRoadPoint = beyond };
        _ = new Node($"Land{data.number + 1}") { Position = place, Scale = Vec2.One / LongMap.PixelsPerUnit, Components = [location] };
        return location;
    }

    public GoldPigMapLevel? GetLevelBtn(int level) => mapBtns.Find(stop => stop.GetLevelIndex() == level);

    /// <summary>Where the way ends, in the world.</summary>
    public Vec2 AlbumPosition => Node.ToWorld(LocationData.mapLocation.StopPositions[^1]);

    /// <summary>Where a level lies, in the world; the middle of the land if it isn't here.</summary>
    public Vec2 GetLevelTrans(int level)
    {
        var stop = LocationData.nodeDatas.FindIndex(node => node.AllLevelIndex == level);
        return Node.ToWorld(LocationData.mapLocation.StopPositions[stop < 0 ? GoldPigMapLand.StopCount / 2 : stop]);
    }

    /// <summary>The land gets its colours, and the road is trodden up to the player's level.</summary>
    public void ShowProgress(bool atOnce)
    {
        var last = LocationData.nodeDatas.FindLastIndex(Map.IsReached);
        trodden.Points.Clear();
        if (last >= 0) trodden.Points.AddRange(LocationData.mapLocation.GetRoadPoints(Map.HasPassed(this) ? last + 1 : last, NextRoadPoint));
        var color = last >= 0 ? Color.White : Closed;
        if (atOnce) land.Color = color;
        else if (land.Color != color) land.ColorTo(color, LightTime);
    }

    protected override void OnCreate()
    {
        var place = LocationData.mapLocation;
        Node.Add(land = new(place));
        // The next ones are read while this one is passed.
        var reach = Map.GetWorldPoint(Stage.Screen.Size).X * LongMap.PixelsPerUnit;
        foreach (var near in new[] { place.Index, place.Index + 1, place.Index - 1 })
            GoldPigMapLand.All.ElementAtOrDefault(near)?.Ground.ReadAhead(reach);
        ahead.Color = place.dark ? "#9fc0e4" : "#2f6ea0";
        ahead.Points.AddRange(place.GetRoadPoints(LocationData.nodeDatas.Count - (NextRoadPoint is null ? 1 : 0), NextRoadPoint));
        Node.Add(ahead);
        // The white road would be lost on snow.
        Node.Add(new Line("Shade") { Points = trodden.Points, Thickness = Way + 4, Color = Theme.Ink.Fade(0.16f), Y = -3 });
        Node.Add(trodden);
        if (number == 0) Node.Add(GoldPigMapLevel.CreateFirstCard());
        var stops = Node.Add(new Node("Stops"));
        for (var i = LocationData.nodeDatas.Count - 1; i >= 0; i--)
        {
            var stop = GoldPigMapLevel.Create(Map, LocationData.nodeDatas[i]);
            stop.Node.Position = place.StopPositions[i];
            stops.Add(stop.Node);
            mapBtns.Insert(0, stop);
        }
        if (NextRoadPoint is null) Node.Add(MakeAlbum(place.StopPositions[^1]));
        ShowProgress(atOnce: true);
        OnPositionChanged();
    }

    /// <summary>At the end of the way hangs an album. It shows each postcard that has come.</summary>
    private Panel MakeAlbum(Vec2 place)
    {
        var album = new Panel("Album") { Picture = "ui/card-plain", Size = (472, 380), Position = place };
        for (var i = 0; i < Math.Min(Map.Config.PostCardCount, InAlbum * InAlbum); i++)
        {
            var (card, came) = (Map.Config.GetPostCard(i)!, Map.CurLevelIndex >= Map.Config.GetPostCard(i)!.StartAllLevelIndex);
            var picture = GoldPigMapLevel.CreateCardPicture("PostCard", came ? card.Icon : card.Icon + "_b");
            (picture.Position, picture.Scale, picture.Rotation) = (((i % InAlbum - 1) * 136, (1 - i / InAlbum) * 104), Vec2.One * 0.42f, i % 2 == 0 ? 3 : -3);
            album.Add(picture);
        }
        return album;
    }

    /// <summary>The picture of a land. Its upper edge hangs over the next.</summary>
    private sealed class Land(GoldPigMapLand land) : Node("Land")
    {
        protected override void Draw(Painter to, Vec2 size)
        {
            // Out of sight it needn't be there yet.
            var (low, high) = (to.Matrix.M32, land.height * to.Matrix.M22 + to.Matrix.M32);
            if (Math.Max(low, high) < -100 || Math.Min(low, high) > Stage.Screen.Size.Y + 100) return;
            land.Ground.Draw(to, Vec2.Zero, Stage.Screen.Size.X / Math.Abs(to.Matrix.M11) / 2, Color);
        }
    }
}

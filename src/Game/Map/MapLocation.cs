namespace Quillet.Game;

/// <summary>
/// A sub-world on the map: a piece of road with its levels, its sign and what stands around.
/// </summary>
public sealed class MapLocation : MapPiece, IComparer<MapLocation>
{
    private const float RoadWidth = 54, Surface = 44, PathAlpha = 0.75f;
    private const float UnlockPause = 0.2f, ChangeDelay = 1.2f, AfterUnlock = 0.5f, FadeIn = 0.6f, ShineTime = 0.2f;
    /// <summary>Ground before the first sign and behind the last level.</summary>
    private const float StartRoom = 56, EndRoom = 620;

    private static readonly Color Sand = "#fdebc4", Dark = "#d8d8d8";

    private readonly List<MapNormalLevel> leveButtons = [], unlockLeveButtons = [];
    private Node levels = null!;
    private Line path = null!, trodden = null!, border = null!;
    private MapSubWorldButton subWorldButton = null!;
    private bool isAbove;

    public required MapTemplate Template { get; init; }
    public required MapWorldData mapWorldData { get; init; }

    public int worldIndex => number / Const.NUM_SUBWORLD;
    public int subWorldIndex => number % Const.NUM_SUBWORLD;
    public IReadOnlyList<MapNormalLevel> Levels => leveButtons;

    public override Vec2 nextLocationConnector => Node.ToWorld((0, Height));
    public override Vec2 previousLocationConnector => number == 0 ? Node.ToWorld((0, -StartRoom)) : Node.WorldPosition;

    private MapWorld Map => (MapWorld)ParentMap;
    private float Height => Template.Road.Height + (Template.IsLast ? EndRoom : 0);
    private bool IsInMiddle => Map.IsAboveMiddle(nextLocationConnector) && !Map.IsAboveMiddle(previousLocationConnector);
    private int FirstLevel => Map.locationLevelNumber[number];

    private static LevelData Player => Data.LevelData;

    /// <param name="place">Of its lower end.</param>
    public static MapLocation Create(MapWorld map, MapTemplate template, int number, MapWorldData world, Vec2 place)
    {
        var location = new MapLocation { ParentMap = map, Template = template, number = number, mapWorldData = world };
        _ = new Node(template.Name) { Position = place, Scale = Vec2.One / MapWorld.PixelsPerUnit, Components = [location] };
        return location;
    }

    public int GetLevelCount() => Template.LevelCount;

    /// <summary>Where the newest level lies that the map has shown, or the nearest here.</summary>
    public Vec2 GetUnlockMapLevel() =>
        Node.ToWorld(Template.Road.LevelPositions[Math.Clamp(Player.UnlockedMapLevel - FirstLevel, 0, Template.LevelCount - 1)]);

    public int Compare(MapLocation? a, MapLocation? b) => a is null || b is null ? 0 : a.number - b.number;

    protected override void OnMoved()
    {
        Tilt();
        var nowAbove = Map.IsAboveMiddle(nextLocationConnector);
        if (nowAbove == isAbove) return;
        isAbove = nowAbove;
        if (isAbove) Map.ChangeBackground(this);
        else if (nextLocation.Exists()) Map.ChangeBackground((MapLocation)nextLocation);
    }

    /// <summary>Fades what lies on the land, which stays.</summary>
    public void SetMapAlpha(float alpha, float duration)
    {
        foreach (var part in (Node[])[border, trodden, levels, subWorldButton.Node]) part.FadeTo(alpha, duration);
        path.FadeTo(Math.Clamp(alpha, 0, PathAlpha), duration);
    }

    /// <summary>Shows which levels were won since the last visit, and whether they opened the next sub-world.</summary>
    public IEnumerator<Wait> PlayLevelUnlockedAnimation()
    {
        foreach (var level in unlockLeveButtons)
        {
            if (level.Exists()) level.PlayUnlockedAnimation();
            Tread(level.absLevel - FirstLevel);
            yield return Wait.Seconds(UnlockPause);
        }
        if (unlockLeveButtons.Count == 0 || number + 1 >= Map.locationLevelNumber.Length
            || Map.locationLevelNumber[number + 1] >= Player.CurrentAbsUnlockLevel) yield break;

        // The map is on its way there, until the player drags it elsewhere.
        yield return Wait.Until(() => nextLocation.Exists() || !Map.IsMoving);
        Tread(Template.LevelCount);
        Player.UnlockedMapLevel = Map.locationLevelNumber[number + 1];
        if (nextLocation is MapLocation next && next.Exists())
        {
            next.subWorldButton.Unlock();
            Sound.instance?.Play(Sound.Others.UnlockWorld, 1);
            next.After(ChangeDelay, () =>
            {
                if (next.IsInMiddle) Map.ChangeBackground(next);
            });
            yield return Wait.Seconds(next.subWorldButton.UnlockDuration + AfterUnlock);
        }
        EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubwordComplete);
    }

    protected override void OnCreate()
    {
        Build();
        isAbove = Map.IsAboveMiddle(nextLocationConnector);
        OnPositionChanged();
        Node.Alpha = subWorldButton.Node.Alpha = 0;
        Node.FadeTo(1, FadeIn);
        SetMapAlpha(1, FadeIn);
    }

    protected override void OnDestroy() => subWorldButton.Node.Destroy();

    // ---- what it is made of ----

    private void Build()
    {
        var (road, land) = (Template.Road, mapWorldData.GetWorldResPos(worldIndex, subWorldIndex));
        MapLand.ReadAhead(land.PictureName);
        // Half of it is the land's own colour: a blue edge on a meadow looks like a wire.
        border = new Line("Border") { Thickness = RoadWidth, Color = (mapWorldData.GetMapColor() * Dark).Fade(0.5f) };
        trodden = new Line("Trodden") { Thickness = Surface, Color = Sand };
        path = new Line("Path") { Thickness = Surface, Color = Sand.Fade(0.62f), Points = [.. road.Points], Alpha = 0 };
        Node.Add(path);
        Node.Add(border);
        Node.Add(trodden);
        Node.Add(new MapScenery(road, land.LandIndex, number));
        subWorldButton = MapSubWorldButton.Create(mapWorldData, worldIndex, subWorldIndex, FirstLevel);
        subWorldButton.Node.Position = Node.Position * MapWorld.PixelsPerUnit + (0, 26);
        subWorldButton.Clicked = Shine;
        Map.signs.Add(subWorldButton.Node);
        // What moves lies over all that stands still.
        levels = Node.Add(new Node("Levels") { Order = 1 });
        CreateButtons();
        if (Template.IsLast) levels.Add(End(road.Height));
        Tread(Player.UnlockedMapLevel - FirstLevel);
    }

    /// <summary>A level that can't be made costs that one, not those after it.</summary>
    private void CreateButtons()
    {
        // Those farther away lie behind.
        for (var index = Template.LevelCount - 1; index >= 0; index--)
        {
            try
            {
                var level = MapNormalLevel.Create(worldIndex, subWorldIndex, index, FirstLevel);
                level.Node.Position = Template.Road.LevelPositions[index];
                levels.Add(level.Node);
                level.SetCoinsActive(index == Template.LevelCount - 1);
                level.Initialize();
                leveButtons.Insert(0, level);
                if (level.IsUnlockedMapLevel()) unlockLeveButtons.Insert(0, level);
            }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    /// <summary>The road is solid as far as the player has come: up to that level of this piece, past its last one to the end, or not at all.</summary>
    private void Tread(int level)
    {
        var road = Template.Road;
        var till = level < 0 ? 0 : level >= Template.LevelCount ? road.Points.Length : road.LevelPointIndices[level] + 1;
        if (till <= trodden.Points.Count) return;
        foreach (var line in new[] { trodden, border })
        {
            line.Points.Clear();
            line.Points.AddRange(road.Points[..till]);
        }
    }

    /// <summary>Its sign was touched: the whole road of the sub-world lights up for a moment.</summary>
    private void Shine()
    {
        path.ColorTo(Color.White, ShineTime).Then(() => path.ColorTo(Sand.Fade(0.62f), ShineTime * 3));
        trodden.ColorTo(Color.White, ShineTime).Then(() => trodden.ColorTo(Sand, ShineTime * 3));
    }

    private static Node End(float height) => new Panel("End")
    {
        Picture = "ui/card-plain", Size = (430, 190), Position = (0, height + 130),
        Children = [
            new Label { Text = "More to come!", TextSize = Theme.Heading, Color = Theme.Ink, Y = 24 },
            new Label { Text = "New worlds are on their way.", TextSize = 26, Font = Font.Medium, Color = Theme.SoftInk, Y = -26 },
        ],
    };

    /// <summary>What is farther away is a little smaller.</summary>
    private void Tilt()
    {
        var screen = Stage.Screen.Size.Y;
        Fit(subWorldButton.Node);
        for (var i = 0; i < levels.Children.Count; i++) Fit(levels.Children[i]);

        void Fit(Node node) => node.Scale = Vec2.One * MapPerspective.GetScale(Map.GetScreenPosition(node.WorldPosition).Y / screen);
    }
}

namespace Quillet.Game;

/// <summary>A sub-world on the map: a piece of road with its levels, a sign and the scenery.</summary>
public sealed class MapLocation : MapPiece
{
    private const float LevelInterval = 0.2f, BackgroundDelay = 1.2f, UnlockPause = 0.5f, FadeInDuration = 0.6f;

    /// <summary>Additional height below the sign of the first sub-world, and above the last level of the map.</summary>
    private const float StartMargin = 56, EndMargin = 620;

    /// <summary>The levels that the player has unlocked or won since the last visit to the map.</summary>
    private readonly List<MapNormalLevel> newLevelButtons = [];

    /// <summary>The parent of the levels, which are drawn over the scenery of all sub-worlds.</summary>
    private readonly Node levelsNode = new("Levels") { DrawOrder = 1 };

    /// <summary>Whether the upper end of the sub-world is above the middle of the screen.</summary>
    private bool isAboveMiddle;

    public required MapTemplate Template { get; init; }
    public required MapWorldData mapWorldData { get; init; }
    public required RoadLines RoadLines { get; init; }
    public required MapSubWorldButton Sign { get; init; }

    public int worldIndex => Number / Const.NUM_SUBWORLD;
    public int subWorldIndex => Number % Const.NUM_SUBWORLD;

    public override Vec2 UpperEnd => Node.ToWorld((0, Height));
    public override Vec2 LowerEnd => Number == 0 ? Node.ToWorld((0, -StartMargin)) : Node.WorldPosition;

    private MapWorld Map => (MapWorld)ParentMap;
    private float Height => Template.Road.Height + (Template.IsLast ? EndMargin : 0);

    /// <summary>The index of the sub-world's first level, counted over the whole map.</summary>
    private int FirstLevel => Map.GetFirstLevel(Number);

    private bool IsNextSubWorldUnlocked => Number + 1 < Map.SubWorldCount && Map.GetFirstLevel(Number + 1) < Progress.CurrentAbsUnlockLevel;

    private static LevelData Progress => Data.LevelData;

    /// <summary>Creates a sub-world on the map.</summary>
    /// <param name="position">The position of the sub-world's lower end.</param>
    public static MapLocation Create(MapWorld map, MapTemplate template, int number, MapWorldData world, Vec2 position)
    {
        var location = new MapLocation
        {
            ParentMap = map, Template = template, Number = number, mapWorldData = world,
            RoadLines = new(template.Road, world.GetMapColor()),
            Sign = MapSubWorldButton.Create(world, number, map.GetFirstLevel(number)),
        };
        var node = new Node(template.Name) { Position = position, Scale = Vec2.One / MapWorld.CanvasUnitsPerWorldUnit };
        return node.AddComponent(location);
    }

    protected override void OnCreate()
    {
        Build();
        isAboveMiddle = Map.IsAboveMiddle(UpperEnd);
        OnPositionChanged();
        Node.Alpha = 0;
        Sign.Node.Alpha = 0;
        Node.FadeTo(1, FadeInDuration);
        SetMapAlpha(1, FadeInDuration);
    }

    private void Build()
    {
        var resources = mapWorldData.GetWorldResPos(worldIndex, subWorldIndex);
        MapLand.ReadAhead(resources.PictureName);
        RoadLines.AddTo(Node);
        Node.Add(new MapScenery(Template.Road, resources.LandIndex, Number));
        Sign.Node.Position = Node.Position * MapWorld.CanvasUnitsPerWorldUnit + (0, 26);
        Sign.Clicked = RoadLines.Highlight;
        Map.Signs.Add(Sign.Node);
        Node.Add(levelsNode);
        AddLevels();
        if (Template.IsLast) levelsNode.Add(CreateEndSign(Template.Road.Height));
        RoadLines.ExtendTo(Progress.UnlockedMapLevel - FirstLevel);
    }

    /// <summary>Adds the buttons of the levels. If one can't be created, the others are still added.</summary>
    private void AddLevels()
    {
        // Add the last level first. It is the farthest away, so all others are drawn in front of it.
        for (var index = Template.LevelCount - 1; index >= 0; index--)
        {
            try
            {
                var level = MapNormalLevel.Create(worldIndex, subWorldIndex, index, FirstLevel);
                level.Node.Position = Template.Road.LevelPositions[index];
                levelsNode.Add(level.Node);
                level.SetCoinsActive(index == Template.LevelCount - 1);
                level.Initialize();
                if (level.IsUnlockedMapLevel()) newLevelButtons.Insert(0, level);
            }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    private static Node CreateEndSign(float height) => new Panel("End")
    {
        Picture = "ui/card-plain", Size = (430, 190), Position = (0, height + 130),
        Children = [
            new Label { Text = "More to come!", TextSize = Theme.Heading, Color = Theme.Ink, Y = 24 },
            new Label { Text = "New worlds are on their way.", TextSize = 26, Font = Font.Medium, Color = Theme.SoftInk, Y = -26 },
        ],
    };

    protected override void OnDestroy() => Sign.Node.Destroy();

    // ---- position on the screen ----

    protected override void OnMoved()
    {
        UpdateScales();
        var wasAbove = isAboveMiddle;
        isAboveMiddle = Map.IsAboveMiddle(UpperEnd);
        if (isAboveMiddle == wasAbove) return;
        if (isAboveMiddle) Map.ChangeBackground(this);
        else if (NextPiece.Exists()) Map.ChangeBackground((MapLocation)NextPiece);
    }

    /// <summary>Makes the levels and the sign smaller, the higher they are on the screen.</summary>
    private void UpdateScales()
    {
        var screenHeight = Stage.Screen.Size.Y;
        UpdateScale(Sign.Node);
        for (var i = 0; i < levelsNode.Children.Count; i++) UpdateScale(levelsNode.Children[i]);

        void UpdateScale(Node node) => node.Scale = Vec2.One * MapPerspective.GetScale(Map.GetScreenPosition(node.WorldPosition).Y / screenHeight);
    }

    private void ShowBackgroundIfInMiddle()
    {
        var isInMiddle = Map.IsAboveMiddle(UpperEnd) && !Map.IsAboveMiddle(LowerEnd);
        if (isInMiddle) Map.ChangeBackground(this);
    }

    /// <summary>
    /// Returns the position of the newest level that the map has shown as unlocked. If that level is in another sub-world, returns the nearest one
    /// here.
    /// </summary>
    public Vec2 GetUnlockMapLevel() =>
        Node.ToWorld(Template.Road.LevelPositions[Math.Clamp(Progress.UnlockedMapLevel - FirstLevel, 0, Template.LevelCount - 1)]);

    /// <summary>Changes the opacity of the road, the levels and the sign. The scenery stays visible.</summary>
    public void SetMapAlpha(float alpha, float duration)
    {
        RoadLines.FadeTo(alpha, duration);
        levelsNode.FadeTo(alpha, duration);
        Sign.Node.FadeTo(alpha, duration);
    }

    // ---- new levels ----

    /// <summary>
    /// Animates the levels that the player has won since the last visit to the map. If the next sub-world is now unlocked, its sign is animated too.
    /// </summary>
    public IEnumerator<Wait> PlayLevelUnlockedAnimation()
    {
        foreach (var level in newLevelButtons)
        {
            if (level.Exists()) level.PlayUnlockedAnimation();
            RoadLines.ExtendTo(level.absLevel - FirstLevel);
            yield return Wait.Seconds(LevelInterval);
        }
        if (newLevelButtons.Count == 0 || !IsNextSubWorldUnlocked) yield break;

        // Wait until the camera has reached the next sub-world. It may never get there if the player drags the map elsewhere.
        yield return Wait.Until(() => NextPiece.Exists() || !Map.IsMoving);
        RoadLines.ExtendTo(Template.LevelCount);
        Progress.UnlockedMapLevel = Map.GetFirstLevel(Number + 1);
        if (NextPiece is MapLocation next && next.Exists())
        {
            next.Sign.Unlock();
            Sound.Instance?.Play(Sound.Others.UnlockWorld, 1);
            next.After(BackgroundDelay, next.ShowBackgroundIfInMiddle);
            yield return Wait.Seconds(next.Sign.UnlockDuration + UnlockPause);
        }
        EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubwordComplete);
    }
}

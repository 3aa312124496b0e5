namespace Quillet.Game;

/// <summary>A sub-world on the map: a piece of road with its levels, a sign and the scenery.</summary>
public sealed class MapLocation : MapPiece
{
    private const float BorderThickness = 54, RoadThickness = 44;

    /// <summary>The opacity of the pale road beyond the newest level.</summary>
    private const float WholeRoadAlpha = 0.75f;

    private const float LevelInterval = 0.2f, BackgroundDelay = 1.2f, UnlockPause = 0.5f, FadeInDuration = 0.6f, HighlightDuration = 0.2f;

    /// <summary>Additional height below the sign of the first sub-world, and above the last level of the map.</summary>
    private const float StartMargin = 56, EndMargin = 620;

    private static readonly Color RoadColor = "#fdebc4", WholeRoadColor = RoadColor.Fade(0.62f), BorderTint = "#d8d8d8";

    /// <summary>The levels that the player has unlocked or won since the last visit to the map.</summary>
    private readonly List<MapNormalLevel> newLevelButtons = [];

    /// <summary>The parent of the levels, which are drawn over the scenery of all sub-worlds.</summary>
    private readonly Node levelsNode = new("Levels") { DrawOrder = 1 };

    /// <summary>The whole road in a pale colour. The part that the player has reached is drawn over it.</summary>
    private readonly Line wholeRoad = new("Path") { Thickness = RoadThickness, Color = WholeRoadColor, Alpha = 0 };

    /// <summary>The part of the road that the player has reached.</summary>
    private readonly Line reachedRoad = new("Trodden") { Thickness = RoadThickness, Color = RoadColor };

    /// <summary>The coloured edge of <see cref="reachedRoad"/>.</summary>
    private readonly Line border = new("Border") { Thickness = BorderThickness };

    private MapSubWorldButton sign = null!;

    /// <summary>Whether the upper end of the sub-world is above the middle of the screen.</summary>
    private bool isAboveMiddle;

    public required MapTemplate Template { get; init; }
    public required MapWorldData mapWorldData { get; init; }

    public int worldIndex => Number / Const.NUM_SUBWORLD;
    public int subWorldIndex => Number % Const.NUM_SUBWORLD;

    public override Vec2 UpperEnd => Node.ToWorld((0, Height));
    public override Vec2 LowerEnd => Number == 0 ? Node.ToWorld((0, -StartMargin)) : Node.WorldPosition;

    private MapWorld Map => (MapWorld)ParentMap;
    private float Height => Template.Road.Height + (Template.IsLast ? EndMargin : 0);
    private bool IsInMiddle => Map.IsAboveMiddle(UpperEnd) && !Map.IsAboveMiddle(LowerEnd);

    /// <summary>The index of the sub-world's first level, counted over the whole map.</summary>
    private int FirstLevel => Map.GetFirstLevel(Number);

    private bool IsNextSubWorldUnlocked => Number + 1 < Map.SubWorldCount && Map.GetFirstLevel(Number + 1) < Progress.CurrentAbsUnlockLevel;

    private static LevelData Progress => Data.LevelData;

    /// <summary>Creates a sub-world on the map.</summary>
    /// <param name="position">The position of the sub-world's lower end.</param>
    public static MapLocation Create(MapWorld map, MapTemplate template, int number, MapWorldData world, Vec2 position)
    {
        var location = new MapLocation { ParentMap = map, Template = template, Number = number, mapWorldData = world };
        var node = new Node(template.Name) { Position = position, Scale = Vec2.One / MapWorld.PixelsPerUnit };
        return node.AddComponent(location);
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
        foreach (var part in (Node[])[border, reachedRoad, levelsNode, sign.Node]) part.FadeTo(alpha, duration);
        wholeRoad.FadeTo(Math.Clamp(alpha, 0, WholeRoadAlpha), duration);
    }

    /// <summary>
    /// Animates the levels that the player has won since the last visit to the map. If the next sub-world is now unlocked, its sign is animated too.
    /// </summary>
    public IEnumerator<Wait> PlayLevelUnlockedAnimation()
    {
        foreach (var level in newLevelButtons)
        {
            if (level.Exists()) level.PlayUnlockedAnimation();
            ExtendReachedRoad(level.absLevel - FirstLevel);
            yield return Wait.Seconds(LevelInterval);
        }
        if (newLevelButtons.Count == 0 || !IsNextSubWorldUnlocked) yield break;

        // Wait until the camera has reached the next sub-world. It may never get there if the player drags the map elsewhere.
        yield return Wait.Until(() => NextPiece.Exists() || !Map.IsMoving);
        ExtendReachedRoad(Template.LevelCount);
        Progress.UnlockedMapLevel = Map.GetFirstLevel(Number + 1);
        if (NextPiece is MapLocation next && next.Exists())
        {
            next.sign.Unlock();
            Sound.Instance?.Play(Sound.Others.UnlockWorld, 1);
            next.After(BackgroundDelay, () =>
            {
                if (next.IsInMiddle) Map.ChangeBackground(next);
            });
            yield return Wait.Seconds(next.sign.UnlockDuration + UnlockPause);
        }
        EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubwordComplete);
    }

    protected override void OnMoved()
    {
        UpdateScales();
        var wasAbove = isAboveMiddle;
        isAboveMiddle = Map.IsAboveMiddle(UpperEnd);
        if (isAboveMiddle == wasAbove) return;
        if (isAboveMiddle) Map.ChangeBackground(this);
        else if (NextPiece.Exists()) Map.ChangeBackground((MapLocation)NextPiece);
    }

    protected override void OnCreate()
    {
        Build();
        isAboveMiddle = Map.IsAboveMiddle(UpperEnd);
        OnPositionChanged();
        Node.Alpha = sign.Node.Alpha = 0;
        Node.FadeTo(1, FadeInDuration);
        SetMapAlpha(1, FadeInDuration);
    }

    protected override void OnDestroy() => sign.Node.Destroy();

    // ---- the parts ----

    private void Build()
    {
        var resources = mapWorldData.GetWorldResPos(worldIndex, subWorldIndex);
        MapLand.ReadAhead(resources.PictureName);
        AddRoad();
        Node.Add(new MapScenery(Template.Road, resources.LandIndex, Number));
        AddSign();
        Node.Add(levelsNode);
        AddLevels();
        if (Template.IsLast) levelsNode.Add(CreateEndSign(Template.Road.Height));
        ExtendReachedRoad(Progress.UnlockedMapLevel - FirstLevel);
    }

    private void AddRoad()
    {
        // The border is translucent, so that the colour of the ground softens it. An opaque blue border on a meadow would look like a wire.
        border.Color = (mapWorldData.GetMapColor() * BorderTint).Fade(0.5f);
        wholeRoad.Points.AddRange(Template.Road.Points);
        Node.Add(wholeRoad);
        Node.Add(border);
        Node.Add(reachedRoad);
    }

    private void AddSign()
    {
        sign = MapSubWorldButton.Create(mapWorldData, worldIndex, subWorldIndex, FirstLevel);
        sign.Node.Position = Node.Position * MapWorld.PixelsPerUnit + (0, 26);
        sign.Clicked = HighlightRoad;
        Map.Signs.Add(sign.Node);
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

    /// <summary>Extends the reached part of the road to a level of this sub-world. It never makes that part shorter.</summary>
    private void ExtendReachedRoad(int level)
    {
        var pointCount = CountPointsUpTo(level);
        if (pointCount <= reachedRoad.Points.Count) return;
        foreach (var line in new[] { reachedRoad, border })
        {
            line.Points.Clear();
            line.Points.AddRange(Template.Road.Points[..pointCount]);
        }
    }

    /// <summary>Returns the number of the road's points up to a level: 0 for a negative index, and all points for an index past the last level.</summary>
    private int CountPointsUpTo(int level)
    {
        if (level < 0) return 0;
        return level >= Template.LevelCount ? Template.Road.Points.Length : Template.Road.LevelPointIndices[level] + 1;
    }

    /// <summary>Lights up the whole road for a moment.</summary>
    private void HighlightRoad()
    {
        wholeRoad.ColorTo(Color.White, HighlightDuration).Then(() => wholeRoad.ColorTo(WholeRoadColor, HighlightDuration * 3));
        reachedRoad.ColorTo(Color.White, HighlightDuration).Then(() => reachedRoad.ColorTo(RoadColor, HighlightDuration * 3));
    }

    private static Node CreateEndSign(float height) => new Panel("End")
    {
        Picture = "ui/card-plain", Size = (430, 190), Position = (0, height + 130),
        Children = [
            new Label { Text = "More to come!", TextSize = Theme.Heading, Color = Theme.Ink, Y = 24 },
            new Label { Text = "New worlds are on their way.", TextSize = 26, Font = Font.Medium, Color = Theme.SoftInk, Y = -26 },
        ],
    };

    /// <summary>Makes the levels and the sign smaller, the higher they are on the screen.</summary>
    private void UpdateScales()
    {
        var screenHeight = Stage.Screen.Size.Y;
        UpdateScale(sign.Node);
        for (var i = 0; i < levelsNode.Children.Count; i++) UpdateScale(levelsNode.Children[i]);

        void UpdateScale(Node node) => node.Scale = Vec2.One * MapPerspective.GetScale(Map.GetScreenPosition(node.WorldPosition).Y / screenHeight);
    }
}

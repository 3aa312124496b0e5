using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// A sub-world on the map: a piece of road with its levels, its sign and what stands around. It asks for its neighbours when its
/// ends come near the screen, and goes when it has left.
/// </summary>
public sealed class MapLocation : Component, IComparer<MapLocation>
{
    private const float RoadWidth = 54, Surface = 44, PathAlpha = 0.75f;
    private const float UnlockPause = 0.2f, ChangeDelay = 1.2f, AfterUnlock = 0.5f, SettleTime = 10, FadeIn = 0.6f;
    private const float EndRoom = 620;

    private static readonly Color Sand = "#fdebc4", Border = "#e6c27c";

    private readonly List<MapNormalLevel> leveButtons = [], unlockLeveButtons = [];
    private Node levels = null!;
    private Line path = null!, trodden = null!, border = null!;
    private MapSubWorldButton subWorldButton = null!;
    private bool isAbove;

    public required MapTemplate Template { get; init; }
    /// <summary>Its place on the map, from 0 on.</summary>
    public required int number { get; init; }
    public required MapWorldData mapWorldData { get; init; }

    public MapLocation? nextLocation { get; private set; }
    public MapLocation? previousLocation { get; private set; }

    public int worldIndex => number / Const.NUM_SUBWORLD;
    public int subWorldIndex => number % Const.NUM_SUBWORLD;
    public IReadOnlyList<MapNormalLevel> Levels => leveButtons;

    /// <summary>Where the next one begins, in the world.</summary>
    public Vec2 nextLocationConnector => Node.ToWorld((0, Height));
    public Vec2 previousLocationConnector => Node.WorldPosition;

    private float Height => Template.Road.Height + (Template.IsLast ? EndRoom : 0);
    private int FirstLevel => MapWorld.main!.locationLevelNumber[number];

    private static LevelData Player => AppFacade.Instance.GetDataManager.LevelData;

    /// <param name="place">Of its lower end.</param>
    public static MapLocation Make(MapTemplate template, int number, MapWorldData world, Vec2 place)
    {
        var location = new MapLocation { Template = template, number = number, mapWorldData = world };
        _ = new Node(template.Name) { Position = place, Scale = Vec2.One / MapWorld.PixelsPerUnit, Components = [location] };
        return location;
    }

    public int GetLevelCount() => Template.Levels;

    /// <summary>Where the newest level lies that the map has shown, or the nearest here.</summary>
    public Vec2 GetUnlockMapLevel() =>
        Node.ToWorld(Template.Road.Locators[Math.Clamp(Player.UnlockedMapLevel - FirstLevel, 0, Template.Levels - 1)]);

    public int Compare(MapLocation? a, MapLocation? b) => a is null || b is null ? 0 : a.number - b.number;

    /// <summary>The map has moved.</summary>
    public void OnPositionChanged()
    {
        if (MapWorld.main is not { } map) return;
        var (below, above) = (map.IsVisible(previousLocationConnector), map.IsVisible(nextLocationConnector));
        if (below == above && below != 0)
        {
            map.RemoveLocation(this);
            Node.Destroy();
            return;
        }
        if (above == 0 && !nextLocation.Exists()) nextLocation = map.ShowNextLocation(this);
        if (below == 0 && !previousLocation.Exists()) previousLocation = map.ShowPreviuosLocation(this);
        Tilt(map);
        var nowAbove = map.IsAboveMiddle(nextLocationConnector);
        if (nowAbove == isAbove) return;
        isAbove = nowAbove;
        if (isAbove) map.ChangeBackground(this);
        else if (nextLocation.Exists()) map.ChangeBackground(nextLocation);
    }

    public void SetMapAlpha(float alpha, float duration)
    {
        Node.FadeTo(alpha, duration);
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
        if (MapWorld.main is not { } map || unlockLeveButtons.Count == 0 || !nextLocation.Exists()
            || map.locationLevelNumber[nextLocation.number] >= Player.CurrentAbsUnlockLevel) yield break;

        var next = nextLocation;
        next.subWorldButton.Unlock();
        Sound.instance?.Play(Sound.Others.UnlockWorld, 1);
        Player.UnlockedMapLevel = map.locationLevelNumber[next.number];
        After(ChangeDelay, () =>
        {
            if (next.Exists()) map.ChangeBackground(next);
        });
        yield return Wait.Seconds(next.subWorldButton.UnlockTime + AfterUnlock);
        if (Player.CurrentAbsUnlockLevel == Const.NUM_FIRSTLEVEL + 1 && map.currentLevel.Exists()
            && !AppFacade.Instance.GetDataManager.GuideData.NewSubWorld.Value)
            EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubword, map.GetScreenPosition(map.currentLevel.Node.WorldPosition));
        EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubwordComplete);
    }

    protected override void OnStart()
    {
        var map = MapWorld.main!;
        map.AddLocation(this);
        Build();
        isAbove = map.IsAboveMiddle(nextLocationConnector);
        OnPositionChanged();
        Node.Alpha = 0;
        SetMapAlpha(1, FadeIn);
    }

    // ---- what it is made of ----

    private void Build()
    {
        var road = Template.Road;
        border = new Line("Border") { Thickness = RoadWidth, Color = Border };
        trodden = new Line("Trodden") { Thickness = Surface, Color = Sand };
        path = new Line("Path") { Thickness = Surface, Color = Sand.Fade(0.62f), Points = [.. road.Points], Alpha = 0 };
        Node.Add(path);
        Node.Add(border);
        Node.Add(trodden);
        Node.Add(new MapScenery(road, worldIndex, number));
        subWorldButton = MapSubWorldButton.Make(mapWorldData, worldIndex, subWorldIndex, FirstLevel);
        subWorldButton.Node.Position = (0, 96);
        Node.Add(subWorldButton.Node);
        levels = Node.Add(new Node("Levels"));
        CreateButtons();
        if (Template.IsLast) Node.Add(End(road.Height));
        Tread(Math.Min(Player.UnlockedMapLevel - FirstLevel, Template.Levels - 1));
    }

    /// <summary>A level that can't be made costs that one, not those after it.</summary>
    private void CreateButtons()
    {
        // Those farther away lie behind.
        for (var index = Template.Levels - 1; index >= 0; index--)
        {
            try
            {
                var level = MapNormalLevel.Make(worldIndex, subWorldIndex, index, FirstLevel);
                level.Node.Position = Template.Road.Locators[index];
                levels.Add(level.Node);
                level.SetCoinsActive(index == Template.Levels - 1);
                level.Initialize();
                leveButtons.Insert(0, level);
                if (level.IsUnlockedMapLevel()) unlockLeveButtons.Insert(0, level);
            }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    /// <summary>The road is solid as far as the player has come: up to that level of this piece, or not at all.</summary>
    private void Tread(int level)
    {
        var road = Template.Road;
        var till = level < 0 ? 0 : Player.UnlockedMapLevel >= FirstLevel + Template.Levels ? road.Points.Length : road.Stops[Math.Min(level, Template.Levels - 1)] + 1;
        if (till <= trodden.Points.Count) return;
        foreach (var line in new[] { trodden, border })
        {
            line.Points.Clear();
            line.Points.AddRange(road.Points[..till]);
        }
    }

    private static Node End(float height) => new Panel("End")
    {
        Picture = "ui/card-plain", Size = (430, 190), Position = (0, height + 130),
        Children = [
            new Label { Text = "More to come!", TextSize = Theme.Heading, Color = Theme.Ink, Y = 24 },
            new Label { Text = "New lands are on their way.", TextSize = 26, Font = Font.Medium, Color = Theme.SoftInk, Y = -26 },
        ],
    };

    /// <summary>What is farther away is a little smaller.</summary>
    private void Tilt(MapWorld map)
    {
        var screen = Stage.Screen.Size.Y;
        foreach (var level in levels.Children) level.Scale = Vec2.One * MapPerspective.SizeAt(map.GetScreenPosition(level.WorldPosition).Y / screen);
        subWorldButton.Node.Scale = Vec2.One * MapPerspective.SizeAt(map.GetScreenPosition(subWorldButton.Node.WorldPosition).Y / screen);
    }
}

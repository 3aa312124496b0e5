namespace Quillet.Game;

/// <summary>
/// The scrolling map. It has a camera of its own; only the sub-worlds near the screen exist. On arrival it goes to the newest
/// level and shows what was won since the last visit.
/// </summary>
public sealed partial class MapWorld : AdjustUI
{
    /// <summary>What only the map's camera sees.</summary>
    public const int Layer = 1;
    /// <summary>Sub-worlds are laid out in the units of a screen that is 1280 of them high.</summary>
    public const float PixelsPerUnit = 64;

    private const float UsualView = 20, TallView = 24;
    /// <summary>So wide the road winds, with the levels on it. A narrow window shows all of that.</summary>
    private const float RoadRoom = 10.2f;
    private const float AlphaTime = 0.75f, LevelTime = 0.3f, ArrivalTime = 0.8f;

    private readonly SortedList<int, MapLocation> locationsList = [];
    private readonly List<MapLocation> present = [];
    private MapTemplate[] locations = [];
    private MapData mapData = null!;
    private float spawnOffset;
    private bool currentLevelVisable;

    public required Camera mapCamera { get; init; }
    /// <summary>Holds the sub-worlds.</summary>
    public required Node content { get; init; }
    /// <summary>Holds their signs, which lie over the ends of the roads that meet there. It is laid out like a sub-world.</summary>
    public required Node signs { get; init; }

    /// <summary>That of the open scene.</summary>
    public static MapWorld? main => Front.Find<MapWorld>();

    /// <summary>The number of the first level of each sub-world, from 0 on.</summary>
    public int[] locationLevelNumber { get; private set; } = [];
    public MapNormalLevel? currentLevel { get => field.OrNull(); private set; }
    public IList<MapLocation> Present => locationsList.Values;

    private static LevelData Player => Data.LevelData;

    public static Node Make()
    {
        var (camera, content) = (new Camera("MapCamera") { Layers = 1 << Layer, Order = -1 }, new Node("Map"));
        var signs = new Node("Signs") { Scale = Vec2.One / PixelsPerUnit };
        return new MapField { Children = [camera, content, signs], Components = [new MapWorld { mapCamera = camera, content = content, signs = signs }] };
    }

    // ---- what sub-worlds ask ----

    public void AddLocation(MapLocation location) => locationsList[location.number] = location;

    public void RemoveLocation(MapLocation location)
    {
        if (locationsList.GetValueOrDefault(location.number) == location) locationsList.Remove(location.number);
    }

    /// <summary>1 for far below the screen, -1 for far above it, 0 for near.</summary>
    public int IsVisible(Vec2 position) => GetScreenPosition(position).Y is var y && y < -spawnOffset ? 1 : y >= Stage.Screen.Size.Y + spawnOffset ? -1 : 0;

    /// <summary>Above the height at which the player's level stands on arrival.</summary>
    public bool IsAboveMiddle(Vec2 position) => GetScreenPosition(position).Y > Stage.Screen.Size.Y * (0.5f - Rise);

    public MapLocation? ShowNextLocation(MapLocation location) => Show(location.number + 1, _ => location.nextLocationConnector);
    public MapLocation? ShowPreviuosLocation(MapLocation location) =>
        Show(location.number - 1, template => location.previousLocationConnector - (0, template.Road.Height / PixelsPerUnit));

    /// <summary>Has the land and the title follow the sub-world in the middle of the screen.</summary>
    public void ChangeBackground(MapLocation location)
    {
        var files = mapData.GetReferenceResWorldLocation(location.worldIndex, location.subWorldIndex);
        var closed = Player.UnlockedMapLevel < locationLevelNumber[location.number];
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, $"{files.worldIndex + 1}_{files.subWorldIndex + 1}{(closed ? "_b" : "")}");
        EventDispatcher.TriggerEvent(GlobalEvents.SubWorldChanged, location.mapWorldData);
    }

    // ---- what the screen asks ----

    public void SetCurrentLevel(MapNormalLevel level) => currentLevel = level;
    public bool CurrentLevelIsVisible() =>
        currentLevel is { } level && GetScreenPosition(level.Node.WorldPosition).Y is var y && y > 0 && y < Stage.Screen.Size.Y;
    public Vec2 GetScreenPosition(Vec2 worldPoint) => mapCamera.ToScreen(worldPoint);
    public Vec2 GetWorldPoint(Vec2 screenPoint) => mapCamera.FromScreen(screenPoint);
    public void ShowOrHidenMap(bool show) => content.Active = signs.Active = show;

    /// <summary>Back to where the player has come to.</summary>
    public void ResetOldPostion(float duration)
    {
        inertion = 0;
        Refresh();
    }

    public void OnMapAlphaChange(float alpha)
    {
        foreach (var location in locationsList.Values) location.SetMapAlpha(alpha, AlphaTime);
    }

    public void Refresh()
    {
        if (!Alive) return;
        Leave();
        Arrive();
        if (canShowBanner()) ShowAd();
    }

    // ---- its life ----

    protected override void OnCreate()
    {
        mapData = Data.MapData!;
        locations = [.. mapData.MapWroldArray.SelectMany(static world => world.MapArray).Select(MapTemplate.Of)];
        locationLevelNumber = new int[locations.Length];
        for (var i = 1; i < locations.Length; i++) locationLevelNumber[i] = locationLevelNumber[i - 1] + locations[i - 1].Levels;
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChange);
        if (Const.AutoPlay) AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    protected override void OnEnable() => Arrive();
    protected override void OnDisable() => Leave();

    private void Arrive()
    {
        UpdateMapParameters();
        ShowOrHidenMap(true);
        // Of a long way only the last two sub-worlds are gone through once more.
        var newest = NumberOf(Player.CurrentAbsUnlockLevel - 1);
        Player.UnlockedMapLevel = Math.Max(Player.UnlockedMapLevel, locationLevelNumber[Math.Max(newest - 1, 0)]);
        var number = NumberOf(Player.UnlockedMapLevel);
        var location = MapLocation.Make(this, locations[number], number, mapData.MapWroldArray[number / Const.NUM_SUBWORLD], Vec2.Zero);
        // First, since a sub-world out of sight goes at once.
        mapCamera.Position = (0, location.GetUnlockMapLevel().Y + mapCamera.RealView * Rise);
        AddLocation(location);
        content.Add(location.Node);
        ChangeBackground(location);
        unlocking = Run(PlayUnlockLevelAnimation());
    }

    /// <summary>The sub-world that holds a level, or the nearest.</summary>
    private int NumberOf(int level) => Math.Max(Array.FindLastIndex(locationLevelNumber, first => first <= level), 0);

    /// <summary>Where a level lies, also while its sub-world doesn't exist.</summary>
    private Vec2 PlaceOf(int level)
    {
        var (number, known) = (NumberOf(level), locationsList.Values[0]);
        var y = known.Node.WorldPosition.Y;
        for (var i = known.number; i < number; i++) y += locations[i].Road.Height / PixelsPerUnit;
        var road = locations[number].Road;
        return (0, y + road.Locators[Math.Min(level - locationLevelNumber[number], road.Locators.Length - 1)].Y / PixelsPerUnit);
    }

    private void Leave()
    {
        unlocking?.Stop();
        moving?.Kill();
        while (content.Children.Count > 0) content.Children[^1].DestroyNow();
        locationsList.Clear();
        currentLevel = null;
    }

    private void UpdateMapParameters()
    {
        var tall = Stage.Screen.Size.Y / Stage.Screen.Size.X;
        mapCamera.View = Math.Max(tall >= 2 ? TallView : UsualView, RoadRoom * tall);
        spawnOffset = Math.Max(Stage.Screen.Size.X, Stage.Screen.Size.Y) * 0.75f;
    }

    private MapLocation? Show(int number, Func<MapTemplate, Vec2> place)
    {
        if (number < 0 || number >= locations.Length) return null;
        if (locationsList.TryGetValue(number, out var known)) return known;
        var location = MapLocation.Make(this, locations[number], number, mapData.MapWroldArray[number / Const.NUM_SUBWORLD], place(locations[number]));
        AddLocation(location);
        content.Add(location.Node);
        // What is nearer lies in front.
        if (locationsList.Keys[0] != number) location.Node.ToBack();
        return location;
    }

    private IEnumerator<Wait> PlayUnlockLevelAnimation()
    {
        yield return Wait.Frame;
        AutoMoveCamera(PlaceOf(Player.CurrentAbsUnlockLevel - 1), (Player.CurrentAbsUnlockLevel - Player.UnlockedMapLevel - 1) * LevelTime + ArrivalTime);
        for (var number = NumberOf(Player.UnlockedMapLevel); locationsList.TryGetValue(number, out var location); number++)
            yield return Wait.For(location.Run(location.PlayLevelUnlockedAnimation()));
        Player.UnlockedMapLevel = Player.CurrentAbsUnlockLevel - 1;
        // On each visit until it was seen: something else can have come first.
        if (!CUtils.Is13LevelAndShowGUid()) yield break;
        yield return Wait.Until(() => moving is null or { Done: true });
        if (currentLevel is { } level) EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubword, GetScreenPosition(level.Node.WorldPosition));
    }

    // ---- room for the banner ----

    protected override void AdjustMaplocation() => ShowAd();

    protected override bool ShowAd()
    {
        banner = bannerHeight;
        return true;
    }

    protected override void RemoveAd() => banner = 0;

    /// <summary>Takes every press that nothing on the map takes.</summary>
    private sealed class MapField : Node
    {
        public MapField() : base("MapWorld") => (Layer, Touchable) = (MapWorld.Layer, true);

        protected override bool Holds(Vec2 local, Vec2 size) => true;
    }
}

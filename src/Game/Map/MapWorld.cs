namespace Quillet.Game;

/// <summary>
/// The map of the main levels, with one piece for each sub-world. It scrolls to the newest level, and animates the levels that the player has won
/// since the last visit.
/// </summary>
public sealed partial class MapWorld : LongMap
{
    private const float FadeDuration = 0.75f, TutorialDelay = 0.8f;

    /// <summary>Seconds for scrolling to the newest level: a fixed time, and an additional time for each new level.</summary>
    private const float MinScrollDuration = 0.8f, ScrollDurationPerLevel = 0.3f;

    /// <summary>The road template of each sub-world.</summary>
    private MapTemplate[] templates = [];

    /// <summary>The index of each sub-world's first level, counted over the whole map.</summary>
    private int[] firstLevels = [];

    private MapData mapData = null!;

    /// <summary>The height of the banner ad at the lower edge of the screen, in canvas units.</summary>
    private float reservedHeight;

    private Coroutine? unlockRoutine;

    /// <summary>The parent of the sub-worlds' signs, which are drawn above all roads. Uses canvas units, like the pieces of the map.</summary>
    public required Node Signs { get; init; }

    /// <summary>The map in the scene that is open.</summary>
    public static MapWorld? Main => SceneComponents.Find<MapWorld>();

    public MapNormalLevel? currentLevel { get => field.OrNull(); private set; }

    private static LevelData Progress => Data.LevelData;

    public static Node Create()
    {
        var camera = new Camera("MapCamera") { LayerMask = 1 << Layer, DrawOrder = -1 };
        var content = new Node("Map");
        var signs = new Node("Signs") { Scale = Vec2.One / CanvasUnitsPerWorldUnit, DrawOrder = 1 };
        return new TouchArea("MapWorld")
        {
            Children = [camera, content, signs],
            Components = [new MapWorld { mapCamera = camera, Content = content, Signs = signs }],
        };
    }

    // ---- building the map ----

    protected override void OnCreate()
    {
        mapData = Data.MapData!;
        templates = [.. mapData.MapWroldArray.SelectMany(static world => world.MapArray).Select(MapTemplate.GetByIndex)];
        firstLevels = new int[templates.Length];
        for (var i = 1; i < templates.Length; i++) firstLevels[i] = firstLevels[i - 1] + templates[i - 1].LevelCount;
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChange);
        if (Const.AutoPlay) AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    protected override void OnEnable() => BuildMap();
    protected override void OnDisable() => RemoveMap();

    private void BuildMap()
    {
        // If the player has won many levels since the last visit, only the last two sub-worlds are animated.
        var newestSubWorld = FindSubWorld(Progress.CurrentAbsUnlockLevel - 1);
        var firstAnimatedLevel = GetFirstLevel(Math.Max(newestSubWorld - 1, 0));
        Progress.UnlockedMapLevel = Math.Max(Progress.UnlockedMapLevel, firstAnimatedLevel);
        var firstSubWorld = FindSubWorld(Progress.UnlockedMapLevel);
        BuildFrom(firstSubWorld, static location => ((MapLocation)location).GetUnlockMapLevel());
        ChangeBackground((MapLocation)FindPiece(firstSubWorld)!);
        unlockRoutine = StartCoroutine(ShowNewLevels());
    }

    private void RemoveMap()
    {
        unlockRoutine?.Stop();
        Clear();
        currentLevel = null;
    }

    /// <summary>Rebuilds the map at the player's current level, as if the player had just opened it. The duration isn't used.</summary>
    public override void ResetOldPostion(float duration)
    {
        if (!ActiveInHierarchy) return;
        RemoveMap();
        BuildMap();
        if (canShowBanner()) ShowAd();
    }

    // ---- the sub-worlds ----

    protected override int PieceCount => templates.Length;
    protected override float GetPieceHeight(int number) => templates[number].Road.Height / CanvasUnitsPerWorldUnit;

    protected override MapPiece CreatePiece(int number, Vec2 position)
    {
        var world = mapData.MapWroldArray[number / Const.NUM_SUBWORLD];
        return MapLocation.Create(this, templates[number], number, world, position);
    }

    public int SubWorldCount => firstLevels.Length;

    /// <summary>Returns the index of a sub-world's first level, counted over the whole map.</summary>
    public int GetFirstLevel(int subWorld) => firstLevels[subWorld];

    /// <summary>Returns the index of the sub-world that contains a level, or of the nearest one.</summary>
    private int FindSubWorld(int level) => Math.Max(Array.FindLastIndex(firstLevels, firstLevel => firstLevel <= level), 0);

    /// <summary>
    /// Calculates the position of a level on the map, even if that part of the map doesn't exist at the moment. A lower part must exist.
    /// </summary>
    private Vec2 GetLevelPosition(int level)
    {
        var subWorld = FindSubWorld(level);
        var lowestPiece = LoadedPieces[0];
        var y = lowestPiece.Node.WorldPosition.Y;
        for (var i = lowestPiece.Number; i < subWorld; i++) y += GetPieceHeight(i);
        var levels = templates[subWorld].Road.LevelPositions;
        var levelInSubWorld = Math.Min(level - GetFirstLevel(subWorld), levels.Length - 1);
        return (0, y + levels[levelInSubWorld].Y / CanvasUnitsPerWorldUnit);
    }

    protected override Node? CurrentLevelNode => currentLevel?.Node;
    public void SetCurrentLevel(MapNormalLevel level) => currentLevel = level;

    /// <summary>Shows the landscape and the name of the sub-world in the middle of the screen.</summary>
    public void ChangeBackground(MapLocation location)
    {
        var resources = mapData.GetReferenceResWorldLocation(location.worldIndex, location.subWorldIndex);
        var isLocked = Progress.UnlockedMapLevel < GetFirstLevel(location.Number);
        var suffix = isLocked ? Const.BackGroundBlurWorldSuffix : "";
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, resources.PictureName + suffix);
        EventDispatcher.TriggerEvent(GlobalEvents.SubWorldChanged, location.mapWorldData);
    }

    private void OnMapAlphaChange(float alpha)
    {
        foreach (var location in LoadedPieces.Cast<MapLocation>()) location.SetMapAlpha(alpha, FadeDuration);
    }

    // ---- new levels ----

    /// <summary>Scrolls to the newest level and animates those that the player has won since the last visit.</summary>
    private IEnumerator<Wait> ShowNewLevels()
    {
        // Popups have to wait until the tutorial about the second sub-world was shown.
        var needsTutorial = CUtils.Is13LevelAndShowGUid();
        ArrivalPopups.MustWait |= needsTutorial;
        yield return Wait.Frame;
        var newLevelCount = Progress.CurrentAbsUnlockLevel - Progress.UnlockedMapLevel - 1;
        var newestLevelPosition = GetLevelPosition(Progress.CurrentAbsUnlockLevel - 1);
        AutoMoveCamera(newestLevelPosition, newLevelCount * ScrollDurationPerLevel + MinScrollDuration);
        for (var number = FindSubWorld(Progress.UnlockedMapLevel); FindPiece(number) is MapLocation location; number++)
            yield return Wait.For(location.PlayLevelUnlockedAnimation());
        Progress.UnlockedMapLevel = Progress.CurrentAbsUnlockLevel - 1;
        if (needsTutorial)
        {
            yield return Wait.Until(() => !IsMoving);
            yield return Wait.Seconds(TutorialDelay);
        }
        ArrivalPopups.MustWait = false;
        // Start the tutorial. If the player has scrolled away, for example, the tutorial starts at the next visit to the map.
        if (needsTutorial && CurrentLevelIsVisible())
            EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubword, GetScreenPosition(CurrentLevelNode!.WorldPosition));
    }

    // ---- the banner ad ----

    protected override float BottomMargin => TabBar.BarHeight + reservedHeight;
    protected override void AdjustNewNodes() => ShowAd();

    protected override bool ShowAd()
    {
        reservedHeight = bannerHeight;
        return true;
    }

    protected override void RemoveAd() => reservedHeight = 0;
}

namespace Quillet.Game;

/// <summary>
/// The map of the road, a piece for each sub-world. On arrival it goes to the newest level and shows what was won since the last visit.
/// </summary>
public sealed class MapWorld : LongMap
{
    private const float AlphaTime = 0.75f, LevelTime = 0.3f, ArrivalTime = 0.8f, GuideDelay = 0.8f;

    private MapTemplate[] locations = [];
    private MapData mapData = null!;
    private float banner;
    private Coroutine? unlocking;

    /// <summary>Holds their signs, which lie over the ends of the roads that meet there. It is laid out like a sub-world.</summary>
    public required Node signs { get; init; }

    /// <summary>That of the open scene.</summary>
    public static MapWorld? main => SceneComponents.Find<MapWorld>();

    /// <summary>The number of the first level of each sub-world, from 0 on.</summary>
    public int[] locationLevelNumber { get; private set; } = [];
    public MapNormalLevel? currentLevel { get => field.OrNull(); private set; }

    private static LevelData Player => Data.LevelData;

    public static Node Create()
    {
        var (camera, content) = (new Camera("MapCamera") { LayerMask = 1 << Layer, Order = -1 }, new Node("Map"));
        var signs = new Node("Signs") { Scale = Vec2.One / PixelsPerUnit, Order = 1 };
        return new TouchArea("MapWorld")
        {
            Children = [camera, content, signs],
            Components = [new MapWorld { mapCamera = camera, content = content, signs = signs }],
        };
    }

    // ---- what sub-worlds ask ----

    /// <summary>Has the land and the title follow the sub-world in the middle of the screen.</summary>
    public void ChangeBackground(MapLocation location)
    {
        var files = mapData.GetReferenceResWorldLocation(location.worldIndex, location.subWorldIndex);
        var closed = Player.UnlockedMapLevel < locationLevelNumber[location.number];
        EventDispatcher.TriggerEvent(GlobalEvents.BackgroundChanged, $"{files.PictureName}{(closed ? Const.BackGroundBlurWorldSuffix : "")}");
        EventDispatcher.TriggerEvent(GlobalEvents.SubWorldChanged, location.mapWorldData);
    }

    // ---- what the screen asks ----

    public void SetCurrentLevel(MapNormalLevel level) => currentLevel = level;
    public void ShowOrHidenMap(bool show) => content.Active = signs.Active = show;

    public override void ResetOldPostion(float duration) => Refresh();

    public void OnMapAlphaChange(float alpha)
    {
        foreach (var location in LoadedPieces.Cast<MapLocation>()) location.SetMapAlpha(alpha, AlphaTime);
    }

    public void Refresh()
    {
        if (!ActiveInHierarchy) return;
        Leave();
        Arrive();
        if (canShowBanner()) ShowAd();
    }

    // ---- its life ----

    protected override void OnCreate()
    {
        mapData = Data.MapData!;
        locations = [.. mapData.MapWroldArray.SelectMany(static world => world.MapArray).Select(MapTemplate.GetByIndex)];
        locationLevelNumber = new int[locations.Length];
        for (var i = 1; i < locations.Length; i++) locationLevelNumber[i] = locationLevelNumber[i - 1] + locations[i - 1].LevelCount;
        EventDispatcher.AddEventListener<float>(GlobalEvents.MapAlphaChange, OnMapAlphaChange);
        if (Const.AutoPlay) AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Play);
    }

    protected override void OnEnable() => Arrive();
    protected override void OnDisable() => Leave();

    private void Arrive()
    {
        ShowOrHidenMap(true);
        // Of a long way only the last two sub-worlds are gone through once more.
        var newest = NumberOf(Player.CurrentAbsUnlockLevel - 1);
        Player.UnlockedMapLevel = Math.Max(Player.UnlockedMapLevel, locationLevelNumber[Math.Max(newest - 1, 0)]);
        var number = NumberOf(Player.UnlockedMapLevel);
        BuildFrom(number, static location => ((MapLocation)location).GetUnlockMapLevel());
        ChangeBackground((MapLocation)FindPiece(number)!);
        unlocking = StartCoroutine(PlayUnlockLevelAnimation());
    }

    /// <summary>The sub-world that holds a level, or the nearest.</summary>
    private int NumberOf(int level) => Math.Max(Array.FindLastIndex(locationLevelNumber, first => first <= level), 0);

    /// <summary>Where a level lies, also while its sub-world doesn't exist.</summary>
    private Vec2 PlaceOf(int level)
    {
        var (number, known) = (NumberOf(level), LoadedPieces[0]);
        var y = known.Node.WorldPosition.Y;
        for (var i = known.number; i < number; i++) y += GetPieceHeight(i);
        var road = locations[number].Road;
        return (0, y + road.LevelPositions[Math.Min(level - locationLevelNumber[number], road.LevelPositions.Length - 1)].Y / PixelsPerUnit);
    }

    private void Leave()
    {
        unlocking?.Stop();
        Clear();
        currentLevel = null;
    }

    protected override int PieceCount => locations.Length;
    protected override float GetPieceHeight(int number) => locations[number].Road.Height / PixelsPerUnit;
    protected override MapPiece CreatePiece(int number, Vec2 place) =>
        MapLocation.Create(this, locations[number], number, mapData.MapWroldArray[number / Const.NUM_SUBWORLD], place);
    protected override Node? CurrentLevelNode => currentLevel?.Node;
    /// <summary>The lower end stands on the bar of tabs.</summary>
    protected override float BottomMargin => TabBar.BarHeight + banner;

    private IEnumerator<Wait> PlayUnlockLevelAnimation()
    {
        // Greetings wait until the new road was seen, as after each sub-world's end.
        var leadsOn = CUtils.Is13LevelAndShowGUid();
        Data.ProcessData.Show13UserGuid |= leadsOn;
        yield return Wait.Frame;
        AutoMoveCamera(PlaceOf(Player.CurrentAbsUnlockLevel - 1), (Player.CurrentAbsUnlockLevel - Player.UnlockedMapLevel - 1) * LevelTime + ArrivalTime);
        for (var number = NumberOf(Player.UnlockedMapLevel); FindPiece(number) is MapLocation location; number++)
            yield return Wait.For(location.PlayLevelUnlockedAnimation());
        Player.UnlockedMapLevel = Player.CurrentAbsUnlockLevel - 1;
        if (leadsOn)
        {
            yield return Wait.Until(() => !IsMoving);
            yield return Wait.Seconds(GuideDelay);
        }
        Data.ProcessData.Show13UserGuid = false;
        // On each visit until it was seen: something else can have come first, or the player looks elsewhere.
        if (leadsOn && CurrentLevelIsVisible()) EventDispatcher.TriggerEvent(GlobalEvents.UnlockNewSubword, GetScreenPosition(CurrentLevelNode!.WorldPosition));
    }

    // ---- room for the banner ----

    protected override void AdjustMaplocation() => ShowAd();

    protected override bool ShowAd()
    {
        banner = bannerHeight;
        return true;
    }

    protected override void RemoveAd() => banner = 0;
}

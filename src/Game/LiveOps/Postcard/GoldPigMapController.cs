namespace Quillet.Game.Postcards;

/// <summary>
/// The map of the postcard event. It consists of locations, each with a road with ten levels and the postcard of the next ten, which are called stops. A
/// paper plane shows how far the player has come. Rewards are credited before they are shown, so the player can leave the map at any time.
/// </summary>
public sealed partial class GoldPigMapController : LongMap
{
    /// <summary>The road of each location ends at this distance from the first level of the next location.</summary>
    private const float RoadEndMargin = 64;

    /// <summary>The locations from the bottom of the map to the top.</summary>
    private GoldPigMapLocationData[] locations = [];

    private GoldPigMapLevel? currentLevel;

    public required GoldPigMapPlane Plane { get; init; }
    public required GoldPigTitleProgress pigProgress { get; init; }

    /// <summary>Blocks clicks on the map while animations run. The button that leads back to the main map can still be clicked.</summary>
    public required Node mainMask { get; init; }

    /// <summary>The level that the map shows as the player's newest one.</summary>
    public int CurLevelIndex { get; private set; }

    public bool HasWonAllLevels => CurLevelIndex >= Config.LevelCount;

    /// <summary>Whether the gift boxes have popped up. Boxes that are loaded later appear without an animation.</summary>
    public bool BoxAniOver { get; private set; }

    /// <summary>The configuration of the postcard event. It stays the same while the map is open.</summary>
    public GoldPigConfigData Config => PostcardEvent.Config;

    protected override int PieceCount => locations.Length;
    protected override Node? CurrentLevelNode => currentLevel is { ActiveInHierarchy: true } level ? level.Node : null;

    private static GoldPigData PostcardEvent => Data.GoldpigData;
    private static SceneLoadManager SceneLoader => AppFacade.Instance.GetSceneLoadManager;

    private IEnumerable<GoldPigMapLocation> LoadedLocations => LoadedPieces.Cast<GoldPigMapLocation>();

    /// <summary>Opens the player's level, or tells the player that the postcard event has ended.</summary>
    public void EnterLevel()
    {
        if (!PostcardEvent.IsStart)
        {
            DialogController.Instance?.Open(new GoldPigEndDialog());
            return;
        }
        Sound.Instance?.Play(Sound.Others.Butterfly_Level_Select, 1);
        SceneLoader.LoadSceneAsync(SceneNames.GoldPig);
    }

    public static void QuitToMap()
    {
        Data.LevelData.Mode = PlayMode.Classic;
        SceneLoader.LoadSceneAsync(SceneNames.Map);
    }

    public void SetCurrentLevel(GoldPigMapLevel level) => currentLevel = level;

    /// <summary>Returns whether the player has reached a stop.</summary>
    public bool IsReached(GoldPigMapNodeData stop)
    {
        if (stop.IsLevel) return CurLevelIndex >= stop.AllLevelIndex;
        return Config.GetPostCard(stop.PostCardIndex) is { } postcard && CurLevelIndex >= postcard.StartAllLevelIndex;
    }

    /// <summary>Returns whether the player has already reached the next location.</summary>
    public bool HasPassed(GoldPigMapLocation location)
    {
        var next = locations.ElementAtOrDefault(location.Number + 1);
        return next is not null && IsReached(next.nodeDatas[0]);
    }

    public override void ResetOldPostion(float duration)
    {
        Clear();
        BeginAtPlayer();
    }

    // ---- where a level is ----

    /// <summary>Returns the number of the location that contains a level. If the level is beyond the end, returns the last location's number.</summary>
    public int FindLocation(int level)
    {
        var number = Array.FindIndex(locations, location => location.ContainLevel(level));
        if (number >= 0) return number;
        return level >= Config.LevelCount ? locations.Length - 1 : 0;
    }

    /// <summary>
    /// Returns a level's position in world coordinates. If its location isn't loaded, the position is calculated from the heights of the locations below.
    /// </summary>
    private Vec2 GetLevelPosition(int level)
    {
        var number = FindLocation(level);
        if (FindPiece(number) is GoldPigMapLocation loadedLocation) return loadedLocation.GetLevelTrans(level);
        var firstLoaded = LoadedPieces[0];
        var y = firstLoaded.Node.WorldPosition.Y;
        for (var i = firstLoaded.Number; i < number; i++) y += GetPieceHeight(i);
        var location = locations[number];
        var stopIndex = location.nodeDatas.FindIndex(stop => stop.AllLevelIndex == level);
        return new Vec2(0, y) + location.mapLocation.StopPositions[Math.Max(stopIndex, 0)] / CanvasUnitsPerWorldUnit;
    }

    /// <summary>Returns the node of a level, or null if its location isn't loaded.</summary>
    private GoldPigMapLevel? FindStop(int level) =>
        LoadedLocations.Select(location => location.GetLevelBtn(level)).FirstOrDefault(static stop => stop is not null);

    /// <summary>Returns the stops from the player's level on, as far as their locations are loaded.</summary>
    private IEnumerable<GoldPigMapLevel> GetStopsAhead() =>
        LoadedLocations.SelectMany(static location => location.Stops).SkipWhile(stop => stop.GetLevelIndex() != CurLevelIndex);

    // ---- building the map ----

    protected override void OnCreate()
    {
        PostcardEvent.ApplyPendingConfig();
        PostcardEvent.LoadWebConfig();
        locations = GoldPigMapLocationData.CreateAll(Config, LocationLayout.All);
        CurLevelIndex = PostcardEvent.UnopenedBoxLevel?.AllLevelIndex ?? PostcardEvent.UnlockedLevel;
        if (locations.Length > 0) BeginAtPlayer();
        else Log.Warn("The postcard journey's configuration has no levels, so its map is empty");
    }

    /// <summary>The map of the postcard event never shows advertising banners.</summary>
    protected override bool SupportsBanner => false;

    protected override float GetPieceHeight(int number) => locations[number].mapLocation.Height / CanvasUnitsPerWorldUnit;

    protected override MapPiece CreatePiece(int number, Vec2 position) =>
        GoldPigMapLocation.Create(this, locations[number], FindRoadEnd(number), position);

    /// <summary>Returns where the road of a location ends, or null for the last location.</summary>
    private Vec2? FindRoadEnd(int number)
    {
        if (number + 1 >= locations.Length) return null;
        // Each location is drawn in front of the next one. Its road ends before the next location's first level. Otherwise the road would cover that
        // level.
        var layout = locations[number].mapLocation;
        var lastStop = layout.StopPositions[^1];
        var nextStop = locations[number + 1].mapLocation.StopPositions[0] + (0, layout.Height);
        var direction = (nextStop - lastStop) / Vec2.Distance(lastStop, nextStop);
        return nextStop - direction * RoadEndMargin;
    }

    /// <summary>Builds the map around the player's level. If all levels are won, builds it around the postcard album at the end of the road.</summary>
    private void BeginAtPlayer() => BuildFrom(FindLocation(CurLevelIndex), piece =>
    {
        var location = (GoldPigMapLocation)piece;
        return HasWonAllLevels ? location.AlbumPosition : location.GetLevelTrans(CurLevelIndex);
    });
}

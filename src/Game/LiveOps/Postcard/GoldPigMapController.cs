namespace Quillet.Game.Postcards;

/// <summary>
/// The map of the postcard event. It consists of sections, called lands, with ten levels each. A paper plane shows how far the player has come.
/// Rewards are credited before they are shown, so the player can leave the map at any time.
/// </summary>
public sealed partial class GoldPigMapController : LongMap
{
    /// <summary>The road of each map section ends at this distance from the first level of the next section.</summary>
    private const float RoadEndMargin = 64;

    /// <summary>The sections of the map from the bottom to the top.</summary>
    private GoldPigMapLocationData[] lands = [];

    private GoldPigMapLevel? currentLevel;

    public required GoldPigMapPlane Plane { get; init; }
    public required GoldPigTitleProgress pigProgress { get; init; }

    /// <summary>Blocks clicks on the map while animations run. The button that leads back to the main map can still be clicked.</summary>
    public required Node mainMask { get; init; }

    /// <summary>The level that the map shows as the player's newest one.</summary>
    public int CurLevelIndex { get; private set; }

    /// <summary>Whether the gift boxes have popped up. Boxes that are loaded later appear without an animation.</summary>
    public bool BoxAniOver { get; private set; }

    /// <summary>Whether the player has won all levels of the postcard event.</summary>
    public bool passAllLevel => HasWonAllLevels;

    /// <summary>The configuration of the postcard event. It stays the same while the map is open.</summary>
    public GoldPigConfigData Config => Journey.Config;

    protected override int PieceCount => lands.Length;
    protected override Node? CurrentLevelNode => currentLevel is { ActiveInHierarchy: true } level ? level.Node : null;
    private static GoldPigData Journey => Data.GoldpigData;
    private bool HasWonAllLevels => CurLevelIndex >= Config.LevelCount;

    public void SetCurrentLevel(GoldPigMapLevel level) => currentLevel = level;

    /// <summary>Returns whether the player has reached a level or postcard on the map.</summary>
    public bool IsReached(GoldPigMapNodeData node)
    {
        if (node.IsLevel) return CurLevelIndex >= node.AllLevelIndex;
        return Config.GetPostCard(node.PostCardIndex) is { } postcard && CurLevelIndex >= postcard.StartAllLevelIndex;
    }

    /// <summary>Returns whether the player has already reached the next section of the map, above the given one.</summary>
    public bool HasPassed(GoldPigMapLocation land)
    {
        var nextLand = lands.ElementAtOrDefault(land.Number + 1);
        return nextLand is not null && IsReached(nextLand.nodeDatas[0]);
    }

    /// <summary>Returns the number of the map section that contains a level. If the level is beyond the end, returns the last section's number.</summary>
    public int FindLocation(int level)
    {
        var number = Array.FindIndex(lands, piece => piece.ContainLevel(level));
        if (number >= 0) return number;
        return level >= Config.LevelCount ? lands.Length - 1 : 0;
    }

    public override void ResetOldPostion(float duration)
    {
        Clear();
        BeginAtPlayer();
    }

    /// <summary>The map of the postcard event never shows advertising banners.</summary>
    protected override bool SupportsBanner => false;

    protected override float GetPieceHeight(int number) => lands[number].mapLocation.Height / PixelsPerUnit;

    protected override MapPiece CreatePiece(int number, Vec2 place)
    {
        var land = lands[number];
        var nextLand = lands.ElementAtOrDefault(number + 1);
        if (nextLand is null) return GoldPigMapLocation.Create(this, land, nextRoadPoint: null, place);
        // Each section of the map is drawn in front of the next one. Its road ends before the next section's first level. Otherwise the road would
        // cover that level.
        var lastStop = land.mapLocation.StopPositions[^1];
        var nextStop = nextLand.mapLocation.StopPositions[0] + (0, land.mapLocation.Height);
        var direction = (nextStop - lastStop) / Vec2.Distance(lastStop, nextStop);
        var roadEnd = nextStop - direction * RoadEndMargin;
        return GoldPigMapLocation.Create(this, land, roadEnd, place);
    }

    protected override void OnCreate()
    {
        Journey.ApplyLoadedConfig();
        Journey.LoadWebConfig();
        lands = GoldPigMapLocationData.CreateAll(Config, GoldPigMapLand.All);
        CurLevelIndex = Journey.UnopenedBoxLevel?.AllLevelIndex ?? Journey.UnlockedLevel;
        if (lands.Length > 0) BeginAtPlayer();
        else Log.Warn("The postcard journey's configuration has no levels, so its map is empty");
    }

    /// <summary>Builds the map around the player's level. If all levels are won, builds it around the postcard album at the end of the road.</summary>
    private void BeginAtPlayer() => BuildFrom(FindLocation(CurLevelIndex), piece =>
    {
        var land = (GoldPigMapLocation)piece;
        return HasWonAllLevels ? land.AlbumPosition : land.GetLevelTrans(CurLevelIndex);
    });
}

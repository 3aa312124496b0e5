namespace Quillet.Game.Postcards;

/// <summary>
/// The map of the journey, a land for each ten levels. On arrival earned boxes open, and the plane flies on to the player's level.
/// What is shown is the player's already, so that whoever leaves loses nothing.
/// </summary>
public sealed partial class GoldPigMapController : LongMap
{
    private const float RoomForLevel = 64;

    private GoldPigMapLocationData[] locations = [];
    private GoldPigMapLevel? currentLevel;

    public required GoldPigMapPlane plane { get; init; }
    public required GoldPigTitleProgress pigProgress { get; init; }
    /// <summary>Lies over the map while it moves by itself. The way home stays free.</summary>
    public required Node mainMask { get; init; }

    /// <summary>The level that the map shows as the newest.</summary>
    public int CurLevelIndex { get; private set; }
    /// <summary>Boxes have popped up; those that come into view now are there at once.</summary>
    public bool BoxAniOver { get; private set; }
    public bool passAllLevel => CurLevelIndex >= Config.LevelCount;

    /// <summary>It doesn't change during a visit.</summary>
    public GoldPigConfigData Config => Trip.Config;

    private static GoldPigData Trip => Data.GoldpigData;

    public void SetCurrentLevel(GoldPigMapLevel level) => currentLevel = level;

    /// <summary>The player has come to it, or past it.</summary>
    public bool IsReached(GoldPigMapNodeData node) =>
        CurLevelIndex >= (node.IsLevel ? node.AllLevelIndex : Config.GetPostCard(node.PostCardIndex)?.StartAllLevelIndex ?? int.MaxValue);

    /// <summary>The player has come to the next land.</summary>
    public bool HasPassed(GoldPigMapLocation land) => locations.ElementAtOrDefault(land.number + 1) is { } next && IsReached(next.nodeDatas[0]);

    /// <summary>The land that holds a level; the last one for who has won them all.</summary>
    public int FindLocation(int level) =>
        Array.FindIndex(locations, location => location.ContainLevel(level)) is >= 0 and var found ? found
        : level >= Config.LevelCount ? locations.Length - 1
        : 0;

    public override void ResetOldPostion(float duration)
    {
        Clear();
        BeginAtPlayer();
    }

    /// <summary>No banner lies over the journey.</summary>
    protected override bool CanShowBannerForSelfReason() => false;

    protected override int PieceCount => locations.Length;
    protected override float GetPieceHeight(int number) => locations[number].mapLocation.height / PixelsPerUnit;
    protected override Node? CurrentLevelNode => currentLevel is { ActiveInHierarchy: true } level ? level.Node : null;

    protected override MapPiece CreatePiece(int number, Vec2 place)
    {
        var (land, next) = (locations[number], locations.ElementAtOrDefault(number + 1));
        if (next is null) return GoldPigMapLocation.Create(this, land, null, place);
        // The road ends short of the level there, which lies behind this land.
        var (from, to) = (land.mapLocation.StopPositions[^1], next.mapLocation.StopPositions[0] + (0, land.mapLocation.height));
        return GoldPigMapLocation.Create(this, land, to - (to - from) / Vec2.Distance(from, to) * RoomForLevel, place);
    }

    protected override void OnCreate()
    {
        Trip.ApplyLoadedConfig();
        Trip.LoadWebConfig();
        locations = GoldPigMapLocationData.CreateAll(Config, GoldPigMapLand.All);
        CurLevelIndex = Trip.UnopenedBoxLevel?.AllLevelIndex ?? Trip.UnlockedLevel;
        if (locations.Length > 0) BeginAtPlayer();
        else Log.Warn("The journey has nothing to show");
    }

    private void BeginAtPlayer() => BuildFrom(FindLocation(CurLevelIndex),
        piece => passAllLevel ? ((GoldPigMapLocation)piece).AlbumPosition : ((GoldPigMapLocation)piece).GetLevelTrans(CurLevelIndex));
}

using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// The map of the puzzle games. It shows each level as an island in the sky, and a plane at the next level. The player scrolls through it.
/// </summary>
public sealed partial class JourneyMap : Node
{
    /// <summary>The space below the first level on the map.</summary>
    private const float BottomMargin = 250;

    /// <summary>The space above the last level on the map.</summary>
    private const float TopMargin = 600;

    /// <summary>How high above the lower edge of the screen the map shows the plane.</summary>
    private const float PlaneScreenHeight = 820;

    /// <summary>Marks a level number that isn't known yet, because the map hasn't been built.</summary>
    private const int Unknown = -1;

    private static readonly PerStage<int> StoredPlaneLevel = new(static () => Unknown);
    private static readonly PerStage<int> StoredLastUnlockedLevel = new(static () => Unknown);

    private readonly Scroller scroller = new() { Name = "Map", Anchor = Fill };
    private readonly Node islandLayer = CreateLayer("Lands");
    private readonly Node trailLayer = CreateLayer("Ways");
    private readonly Node buttonLayer = CreateLayer("Levels");
    private readonly Node planeLayer = CreateLayer("Flying");
    private readonly Plane plane = new();

    private readonly JourneySky sky;

    public JourneyMap(JourneySky sky)
    {
        this.sky = sky;
        Anchor = Fill;
        scroller.Content = new Node("Sky") { Width = 1000, Children = [islandLayer, trailLayer, buttonLayer, planeLayer] };
        planeLayer.Add(plane);
        Add(scroller);
    }

    /// <summary>The level at which the player last saw the plane.</summary>
    public static int PlaneLevel { get => StoredPlaneLevel.Value; private set => StoredPlaneLevel.Value = value; }

    /// <summary>The last level that the map shows as unlocked. The next one is unlocked when the plane arrives there.</summary>
    public static int LastUnlockedLevel { get => StoredLastUnlockedLevel.Value; private set => StoredLastUnlockedLevel.Value = value; }

    /// <summary>The level to which the plane flies: the next one to win, or the last one if all are won.</summary>
    public static int DestinationLevel =>
        Math.Clamp(Hub.CurLevel, Hub.BeginLevelId, Math.Max(Hub.EndLevelId, Hub.BeginLevelId));

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static int LevelCount => Hub.EndLevelId - Hub.BeginLevelId + 1;
    private float FullHeight => scroller.Content.Height;

    /// <summary>Forgets where the plane was. Called when the player starts on a new map.</summary>
    public static void ResetShownLevels()
    {
        PlaneLevel = Unknown;
        LastUnlockedLevel = Unknown;
    }

    /// <summary>Builds the map again, and puts the plane where the player last saw it. If the plane is flying, the flight stops.</summary>
    public void Build()
    {
        flight?.Stop();
        foreach (var layer in new[] { islandLayer, trailLayer, buttonLayer }) layer.DestroyChildrenNow();
        mapSections.Clear();
        if (PlaneLevel == Unknown) PlaneLevel = DestinationLevel;
        if (LastUnlockedLevel == Unknown) LastUnlockedLevel = Hub.MaxReachLevel;
        PlaneLevel = Math.Clamp(PlaneLevel, Hub.BeginLevelId, Hub.EndLevelId);
        PlacePlane();
    }

    /// <summary>Shows the plane where the player last saw it, and scrolls there without an animation.</summary>
    public void PlacePlane()
    {
        scroller.Content.Height = Math.Max(GetContentHeight(), RealSize.Y);
        plane.Position = GetPlanePosition(PlaneLevel);
        plane.Heading = GetParkedHeading(PlaneLevel);
        scroller.Offset = GetScrollOffset(PlaneLevel);
        UpdateVisibleSections();
    }

    /// <summary>Updates the buttons of all levels after the player's progress has changed.</summary>
    public void RefreshLevels()
    {
        foreach (var section in mapSections) section.RefreshItemState();
    }

    /// <summary>Returns the button of a level. Returns null if that part of the map hasn't been created yet.</summary>
    public UIMapItem? FindLevelButton(int level) =>
        mapSections.Select(section => section.GetLevelItemById(level)).FirstOrDefault(static item => item is not null);

    /// <summary>Returns the first won level in which the player can still earn more stars.</summary>
    public UIMapItem? FindFirstLevelWithMissingStars()
    {
        var sections = mapSections.OrderBy(static section => section.SectionId);
        var items = sections.Select(static section => section.GetFirstLevelItemLessStar());
        return items.FirstOrDefault(static item => item is not null);
    }

    /// <summary>Scrolls the map to a level, so that the level is at <see cref="PlaneScreenHeight"/>.</summary>
    public Tween ScrollTo(int level, float seconds) => scroller.ScrollTo(GetScrollOffset(level), seconds);

    private float GetContentHeight()
    {
        var fullSections = LevelCount / UIMapSection.LevelsPerSection;
        var remainingLevels = LevelCount % UIMapSection.LevelsPerSection;
        var lastLevel = Hub.BeginLevelId + remainingLevels - 1;
        var lastSectionHeight = remainingLevels == 0 ? 0 : UIMapSection.GetLevelPosition(lastLevel).Y;
        return BottomMargin + fullSections * UIMapSection.Height + TopMargin + lastSectionHeight;
    }

    /// <summary>Returns how far to scroll from the top of the map, to show a level at <see cref="PlaneScreenHeight"/>.</summary>
    private Vec2 GetScrollOffset(int level)
    {
        var maxOffset = FullHeight - RealSize.Y;
        var offset = maxOffset - (UIMapSection.GetLevelPosition(level).Y + BottomMargin - PlaneScreenHeight);
        return (0, Math.Clamp(offset, 0, Math.Max(maxOffset, 0)));
    }

    /// <summary>Creates a layer of the map. Its origin is at the lower end of the map, in the middle.</summary>
    private static Node CreateLayer(string name) => new(name) { Anchor = Bottom, Y = BottomMargin };
}

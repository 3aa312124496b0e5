using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// The map of the puzzle games: islands in the sky, with a plane at the player's next level. Sections of the map are created when the
/// player scrolls near them. The map is rebuilt when the table of levels changes.
/// </summary>
public sealed partial class JourneyMap : Node
{
    /// <summary>Space on the map below the first section.</summary>
    private const float BottomMargin = 250;

    /// <summary>Space on the map above the last level.</summary>
    private const float TopMargin = 600;

    /// <summary>The map scrolls so that the plane's level is at this height above the lower edge of the screen.</summary>
    private const float PlaneScreenHeight = 820;

    /// <summary>Sections within this distance from the screen are created in advance.</summary>
    private const float PreloadDistance = 700;

    /// <summary>Stands for a level that isn't known until the map is built for the first time.</summary>
    private const int Unknown = -1;

    private static readonly PerStage<int> StoredPlaneLevel = new(static () => Unknown);
    private static readonly PerStage<int> StoredLastUnlockedLevel = new(static () => Unknown);

    private readonly Scroller scroller = new() { Name = "Map", Anchor = Fill };
    private readonly Node islandLayer = CreateLayer("Lands");
    private readonly Node trailLayer = CreateLayer("Ways");
    private readonly Node itemLayer = CreateLayer("Levels");
    private readonly Node planeLayer = CreateLayer("Flying");
    private readonly Plane plane = new();

    /// <summary>The sections that have been created, in no particular order.</summary>
    private readonly List<UIMapSection> mapSections = [];

    private readonly JourneySky sky;

    public JourneyMap(JourneySky sky)
    {
        this.sky = sky;
        Anchor = Fill;
        scroller.Content = new Node("Sky") { Width = 1000, Children = [islandLayer, trailLayer, itemLayer, planeLayer] };
        planeLayer.Add(plane);
        Add(scroller);
    }

    /// <summary>The level at which the player saw the plane last. The next flight starts here.</summary>
    public static int PlaneLevel { get => StoredPlaneLevel.Value; private set => StoredPlaneLevel.Value = value; }

    /// <summary>The last level that looks unlocked. New levels unlock as the plane reaches them.</summary>
    public static int LastUnlockedLevel { get => StoredLastUnlockedLevel.Value; private set => StoredLastUnlockedLevel.Value = value; }

    /// <summary>The level at which the plane belongs: the next one to play, or the last one if all are won.</summary>
    public static int DestinationLevel => Math.Clamp(Hub.CurLevel, Hub.BeginLevelId, Math.Max(Hub.EndLevelId, Hub.BeginLevelId));

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static int LevelCount => Hub.EndLevelId - Hub.BeginLevelId + 1;
    private float FullHeight => scroller.Content.Height;

    /// <summary>Forgets the plane's position when the player's progress is reset for a new map.</summary>
    public static void ResetShownLevels()
    {
        PlaneLevel = Unknown;
        LastUnlockedLevel = Unknown;
    }

    /// <summary>Builds the map anew, with the plane where the player saw it last. A flight in progress is stopped.</summary>
    public void Build()
    {
        flight?.Stop();
        foreach (var layer in new[] { islandLayer, trailLayer, itemLayer }) layer.DestroyChildrenNow();
        mapSections.Clear();
        if (PlaneLevel == Unknown) PlaneLevel = DestinationLevel;
        if (LastUnlockedLevel == Unknown) LastUnlockedLevel = Hub.MaxReachLevel;
        PlaneLevel = Math.Clamp(PlaneLevel, Hub.BeginLevelId, Hub.EndLevelId);
        PlacePlane();
    }

    /// <summary>Shows the plane at <see cref="PlaneLevel"/> without animation, and scrolls there.</summary>
    public void PlacePlane()
    {
        scroller.Content.Height = Math.Max(GetContentHeight(), RealSize.Y);
        plane.Position = GetPlanePosition(PlaneLevel);
        plane.Heading = GetParkedHeading(PlaneLevel);
        scroller.Offset = GetScrollOffset(PlaneLevel);
        UpdateVisibleSections();
    }

    /// <summary>Updates all levels to the player's progress.</summary>
    public void RefreshLevels()
    {
        foreach (var section in mapSections) section.RefreshItemState();
    }

    /// <summary>Returns the button of a level, or null if the level's section hasn't been created.</summary>
    public UIMapItem? FindMapItem(int level) =>
        mapSections.Select(section => section.GetLevelItemById(level)).FirstOrDefault(static item => item is not null);

    /// <summary>Returns the first level that the player has won, but without earning all stars.</summary>
    public UIMapItem? FindFirstItemWithMissingStars()
    {
        var sections = mapSections.OrderBy(static section => section.SectionId);
        return sections.Select(static section => section.GetFirstLevelItemLessStar()).FirstOrDefault(static item => item is not null);
    }

    /// <summary>Scrolls a level to the height at which the plane is normally shown.</summary>
    public Tween ScrollTo(int level, float seconds) => scroller.ScrollTo(GetScrollOffset(level), seconds);

    /// <summary>Creates sections that come near the screen, and adapts all sections to the scroll position.</summary>
    public void UpdateVisibleSections()
    {
        // The heights on the map of the screen's edges.
        var bottom = FullHeight - scroller.Offset.Y - RealSize.Y - BottomMargin;
        sky.Altitude = Math.Max(0, (bottom + PlaneScreenHeight) / UIMapSection.Height);
        var top = bottom + RealSize.Y;
        CreateSections(bottom, top);
        foreach (var section in mapSections) section.UpdatePerspective(bottom, top);
    }

    private float GetContentHeight()
    {
        var fullSections = LevelCount / UIMapSection.LevelsPerSection;
        var remainingLevels = LevelCount % UIMapSection.LevelsPerSection;
        var lastSectionHeight = remainingLevels == 0 ? 0 : UIMapSection.GetLevelPosition(Hub.BeginLevelId + remainingLevels - 1).Y;
        return BottomMargin + fullSections * UIMapSection.Height + TopMargin + lastSectionHeight;
    }

    /// <summary>Creates the sections near the visible part of the map, at most one per frame.</summary>
    private void CreateSections(float bottom, float top)
    {
        var lastSection = (LevelCount - 1) / UIMapSection.LevelsPerSection;
        var first = Math.Max(0, (int)((bottom - PreloadDistance) / UIMapSection.Height));
        var last = Math.Min(lastSection, (int)((top + PreloadDistance) / UIMapSection.Height));
        for (var id = first; id <= last; id++)
        {
            if (HasSection(id)) continue;
            AddSection(new UIMapSection(id));
            // The first two sections are created in the same frame, so that the map is complete when it appears.
            if (mapSections.Count > 2) return;
        }
    }

    private bool HasSection(int sectionId)
    {
        foreach (var section in mapSections)
            if (section.SectionId == sectionId) return true;
        return false;
    }

    private void AddSection(UIMapSection section)
    {
        // Higher sections are further away, so they are drawn first.
        var index = mapSections.Count(other => other.SectionId > section.SectionId);
        mapSections.Add(section);
        section.IslandLayer.SetParent(islandLayer, keepWorldPosition: false, index);
        section.TrailLayer.SetParent(trailLayer, keepWorldPosition: false, index);
        section.ItemLayer.SetParent(itemLayer, keepWorldPosition: false, index);
    }

    /// <summary>Returns the scroll offset, from the top of the map, that shows a level at <see cref="PlaneScreenHeight"/>.</summary>
    private Vec2 GetScrollOffset(int level)
    {
        var maxOffset = FullHeight - RealSize.Y;
        var offset = maxOffset - (UIMapSection.GetLevelPosition(level).Y + BottomMargin - PlaneScreenHeight);
        return (0, Math.Clamp(offset, 0, Math.Max(maxOffset, 0)));
    }

    /// <summary>Creates a layer whose origin is the middle of the lower edge of the first section.</summary>
    private static Node CreateLayer(string name) => new(name) { Anchor = Bottom, Y = BottomMargin };
}

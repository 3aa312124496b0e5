using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// The map of the puzzle games: islands in the sky, with a plane at the player's next level. Sections of the map are created when the
/// player scrolls near them. The map is rebuilt when the table of levels changes.
/// </summary>
public sealed partial class JourneyMap : Node
{
    /// <summary>Space on the map below the first section and above the last level.</summary>
    private const float BottomMargin = 250, TopMargin = 600;
    /// <summary>The map scrolls so that the plane's level is at this height above the lower edge of the screen.</summary>
    private const float PlaneScreenHeight = 820;
    /// <summary>Sections within this distance from the screen are created in advance.</summary>
    private const float PreloadDistance = 700;

    // -1 until the map is built for the first time.
    private static readonly PerStage<int> storedShowingLevel = new(static () => -1), storedShowingMaxLevel = new(static () => -1);

    private readonly Scroller scroll = new() { Name = "Map", Anchor = Fill };
    private readonly Node islandLayer = CreateLayer("Lands"), trailLayer = CreateLayer("Ways");
    private readonly Node itemLayer = CreateLayer("Levels"), planeLayer = CreateLayer("Flying");
    private readonly Plane plane = new();
    private readonly List<UIMapSection> mapSections = [];
    private readonly JourneySky sky;

    public JourneyMap(JourneySky sky)
    {
        this.sky = sky;
        Anchor = Fill;
        scroll.Content = new Node("Sky") { Width = 1000, Children = [islandLayer, trailLayer, itemLayer, planeLayer] };
        planeLayer.Add(plane);
        Add(scroll);
    }

    /// <summary>The level at which the player saw the plane last. The next flight starts here.</summary>
    public static int PlaneLevel { get => storedShowingLevel.Value; private set => storedShowingLevel.Value = value; }
    /// <summary>The last level that looks unlocked. New levels unlock as the plane reaches them.</summary>
    public static int LastUnlockedLevel { get => storedShowingMaxLevel.Value; private set => storedShowingMaxLevel.Value = value; }

    /// <summary>The level at which the plane belongs: the next one to play, or the last one if all are won.</summary>
    public static int DestinationLevel => Math.Clamp(Hub.CurLevel, Hub.BeginLevelId, Math.Max(Hub.EndLevelId, Hub.BeginLevelId));

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static int LevelCount => Hub.EndLevelId - Hub.BeginLevelId + 1;

    /// <summary>Forgets the plane's position when the player's progress is reset for a new map.</summary>
    public static void ResetShownLevels() => PlaneLevel = LastUnlockedLevel = -1;

    /// <summary>Builds the map anew, with the plane where the player saw it last. A flight in progress is stopped.</summary>
    public void Build()
    {
        flight?.Stop();
        foreach (var layer in new[] { islandLayer, trailLayer, itemLayer }) layer.DestroyChildrenNow();
        mapSections.Clear();
        if (PlaneLevel < 0) PlaneLevel = DestinationLevel;
        if (LastUnlockedLevel < 0) LastUnlockedLevel = Hub.MaxReachLevel;
        PlaneLevel = Math.Clamp(PlaneLevel, Hub.BeginLevelId, Hub.EndLevelId);
        PlacePlane();
    }

    public void PlacePlane()
    {
        scroll.Content.Height = Math.Max(GetContentHeight(), RealSize.Y);
        plane.Position = GetPlanePosition(PlaneLevel);
        plane.Heading = GetParkedHeading(PlaneLevel);
        scroll.Offset = OffsetFor(PlaneLevel);
        UpdateVisibleSections();
    }

    public void RefreshLevels()
    {
        foreach (var section in mapSections) section.RefreshItemState();
    }

    /// <summary>Returns null if the level's section doesn't exist at the moment.</summary>
    public UIMapItem? FindMapItem(int level) =>
        mapSections.Select(section => section.GetLevelItemById(level)).FirstOrDefault(static item => item is not null);
    public UIMapItem? FindFirstItemWithMissingStars() => mapSections.OrderBy(static section => section.SectionId)
        .Select(static section => section.GetFirstLevelItemLessStar()).FirstOrDefault(static item => item is not null);

    /// <summary>Scrolls a level to the height at which the plane is normally shown.</summary>
    public Tween ScrollTo(int level, float seconds) => scroll.ScrollTo(OffsetFor(level), seconds);

    /// <summary>Creates sections that come near the screen, and adapts all sections to the scroll position.</summary>
    public void UpdateVisibleSections()
    {
        var bottom = FullHeight - scroll.Offset.Y - RealSize.Y - BottomMargin;
        sky.Altitude = Math.Max(0, (bottom + PlaneScreenHeight) / UIMapSection.Height);
        BuildSections(bottom, bottom + RealSize.Y);
        foreach (var section in mapSections) section.UpdatePerspective(bottom, bottom + RealSize.Y);
    }

    private float FullHeight => scroll.Content.Height;

    private float GetContentHeight()
    {
        var fullSections = LevelCount / UIMapSection.LevelsPerSection;
        var remainingLevels = LevelCount % UIMapSection.LevelsPerSection;
        var lastSectionHeight = remainingLevels == 0 ? 0 : UIMapSection.GetLevelPosition(Hub.BeginLevelId + remainingLevels - 1).Y;
        return BottomMargin + fullSections * UIMapSection.Height + TopMargin + lastSectionHeight;
    }

    /// <summary>Creates the sections near the visible part of the map, at most one per frame.</summary>
    private void BuildSections(float bottom, float top)
    {
        var lastSection = (LevelCount - 1) / UIMapSection.LevelsPerSection;
        var first = Math.Max(0, (int)((bottom - PreloadDistance) / UIMapSection.Height));
        var last = Math.Min(lastSection, (int)((top + PreloadDistance) / UIMapSection.Height));
        for (var id = first; id <= last; id++)
        {
            if (IsBuilt(id)) continue;
            AddSection(new UIMapSection(id));
            // The first sections are created in the same frame, so that the map is complete when it appears.
            if (mapSections.Count > 2) return;
        }
    }

    private bool IsBuilt(int sectionId)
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
    private Vec2 OffsetFor(int level)
    {
        var maxOffset = FullHeight - RealSize.Y;
        var offset = maxOffset - (UIMapSection.GetLevelPosition(level).Y + BottomMargin - PlaneScreenHeight);
        return (0, Math.Clamp(offset, 0, Math.Max(maxOffset, 0)));
    }

    /// <summary>Creates a layer whose origin is the middle of the lower edge of the first section.</summary>
    private static Node CreateLayer(string name) => new(name) { Anchor = Bottom, Y = BottomMargin };
}

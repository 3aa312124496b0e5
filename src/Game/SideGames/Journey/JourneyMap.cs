using static Quillet.Engine.Anchor;

namespace Quillet.Game.SideGames;

/// <summary>
/// The map of the journey: islands in the sky, and the plane on the next one. It is built section by section as one scrolls, and
/// rebuilt when the table of levels changes.
/// </summary>
public sealed partial class JourneyMap : Node
{
    /// <summary>What lies below the first island, above the last, and how high on the screen the plane is kept.</summary>
    private const float Ground = 250, Above = 600, Eye = 820;
    /// <summary>How far beyond the screen sections are built.</summary>
    private const float Reach = 700;

    private static readonly PerStage<int> shown = new(static () => -1), shownMost = new(static () => -1);

    private readonly Scroller scroll = new() { Name = "Map", Anchor = Fill };
    private readonly Node lands = OnGround("Lands"), ways = OnGround("Ways"), levels = OnGround("Levels"), flying = OnGround("Flying");
    private readonly Plane airplane = new();
    private readonly List<UIMapSection> mapSections = [];
    private readonly JourneySky sky;
    public JourneyMap(JourneySky sky)
    {
        (Anchor, this.sky) = (Fill, sky);
        scroll.Content = new Node("Sky") { Width = 1000, Children = [lands, ways, levels, flying] };
        flying.Add(airplane);
        Add(scroll);
    }

    /// <summary>Where the player saw the plane last. It flies on from there, whatever happened meanwhile.</summary>
    public static int showingLevelId { get => shown.Value; private set => shown.Value = value; }
    /// <summary>Up to here the levels look open.</summary>
    public static int showingMaxLevelId { get => shownMost.Value; private set => shownMost.Value = value; }

    /// <summary>Where the plane belongs.</summary>
    public static int needToShowLevelId => Math.Clamp(Hub.CurLevel, Hub.BeginLevelId, Math.Max(Hub.EndLevelId, Hub.BeginLevelId));

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static int Count => Hub.EndLevelId - Hub.BeginLevelId + 1;

    /// <summary>Another map begins.</summary>
    public static void ResetShownLevels() => showingLevelId = showingMaxLevelId = -1;

    /// <summary>From the start, with the plane where it was seen last. A flight that is under way ends.</summary>
    public void Build()
    {
        flight?.Stop();
        foreach (var layer in new[] { lands, ways, levels }) layer.DestroyChildrenNow();
        mapSections.Clear();
        if (showingLevelId < 0) showingLevelId = needToShowLevelId;
        if (showingMaxLevelId < 0) showingMaxLevelId = Hub.MaxReachLevel;
        showingLevelId = Math.Clamp(showingLevelId, Hub.BeginLevelId, Hub.EndLevelId);
        SetAirplanePosition();
    }

    public void SetAirplanePosition()
    {
        scroll.Content.Height = Math.Max(calculateContentHeight(), RealSize.Y);
        airplane.Position = Berth(showingLevelId);
        airplane.Heading = Outlook(showingLevelId);
        scroll.Offset = OffsetFor(showingLevelId);
        UpdateVisibleSections();
    }

    public void Refresh()
    {
        foreach (var section in mapSections) section.RefreshItemState();
    }

    /// <summary>None while its section isn't built.</summary>
    public UIMapItem? GetMapItemByLevelId(int level) =>
        mapSections.Select(section => section.GetLevelItemById(level)).FirstOrDefault(static item => item is not null);
    public UIMapItem? GetFirstLevelItemLessStar() => mapSections.OrderBy(static section => section.SectionId)
        .Select(static section => section.GetFirstLevelItemLessStar()).FirstOrDefault(static item => item is not null);

    /// <summary>Brings a level to where the plane is kept.</summary>
    public Tween ScrollTo(int level, float seconds) => scroll.ScrollTo(OffsetFor(level), seconds);

    /// <summary>Builds what comes into view, at most one section in a frame, and fits all to their distance.</summary>
    public void UpdateVisibleSections()
    {
        var bottom = FullHeight - scroll.Offset.Y - RealSize.Y - Ground;
        sky.Altitude = Math.Max(0, (bottom + Eye) / UIMapSection.Height);
        Load(bottom, bottom + RealSize.Y);
        foreach (var section in mapSections) section.UpdatePerspective(bottom, bottom + RealSize.Y);
    }

    private float FullHeight => scroll.Content.Height;

    private float calculateContentHeight()
    {
        var (whole, rest) = (Count / UIMapSection.LevelsPerSection, Count % UIMapSection.LevelsPerSection);
        return Ground + whole * UIMapSection.Height + Above + (rest == 0 ? 0 : UIMapSection.GetLevelPosition(Hub.BeginLevelId + rest - 1).Y);
    }

    private void Load(float from, float to)
    {
        var last = (Count - 1) / UIMapSection.LevelsPerSection;
        for (var id = Math.Max(0, (int)((from - Reach) / UIMapSection.Height)); id <= Math.Min(last, (int)((to + Reach) / UIMapSection.Height)); id++)
        {
            if (IsBuilt(id)) continue;
            Place(new UIMapSection(id));
            // Those that are seen at once have to be there.
            if (mapSections.Count > 2) return;
        }
    }

    private bool IsBuilt(int sectionId)
    {
        foreach (var section in mapSections)
            if (section.SectionId == sectionId) return true;
        return false;
    }

    private void Place(UIMapSection section)
    {
        var behind = mapSections.Count(other => other.SectionId > section.SectionId);
        mapSections.Add(section);
        section.IslandLayer.SetParent(lands, keepPlace: false, behind);
        section.TrailLayer.SetParent(ways, keepPlace: false, behind);
        section.ItemLayer.SetParent(levels, keepPlace: false, behind);
    }

    private Vec2 OffsetFor(int level) =>
        (0, Math.Clamp(FullHeight - RealSize.Y - (UIMapSection.GetLevelPosition(level).Y + Ground - Eye), 0, Math.Max(FullHeight - RealSize.Y, 0)));

    /// <summary>The layers stand on the ground, in the middle.</summary>
    private static Node OnGround(string name) => new(name) { Anchor = Bottom, Y = Ground };
}

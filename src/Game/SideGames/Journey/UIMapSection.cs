namespace Quillet.Game.SideGames;

/// <summary>
/// A part of the map with ten levels. Its islands, lines and buttons are in separate layers. <see cref="JourneyMap"/> combines each layer with those of
/// the other parts, so that the player can't see the border between two parts.
/// </summary>
public sealed class UIMapSection
{
    public const int LevelsPerSection = 10;

    /// <summary>The height of a part of the map with ten levels.</summary>
    public const float Height = 2560;

    /// <summary>How far the islands of this part can extend into the neighbouring parts of the map.</summary>
    private const float IslandMargin = 420;

    /// <summary>The positions of the ten levels, relative to the middle of the lower edge.</summary>
    private static readonly Vec2[] LevelPositions =
        [(268, 250), (-262, 492), (236, 752), (-214, 1010), (262, 1262), (-268, 1516), (222, 1770), (-236, 2026), (272, 2282), (-208, 2530)];

    /// <summary>The levels of this part, in ascending order.</summary>
    private readonly List<JourneyLevel> levels = [];

    public UIMapSection(int sectionId)
    {
        SectionId = sectionId;
        var firstLevel = Hub.BeginLevelId + LevelsPerSection * sectionId;
        var lastLevel = Math.Min(firstLevel + LevelsPerSection - 1, Hub.EndLevelId);
        for (var levelId = firstLevel; levelId <= lastLevel; levelId++) levels.Add(new(levelId));
        // Higher levels are further away. Draw them first, behind the others.
        foreach (var level in levels.AsEnumerable().Reverse())
        {
            IslandLayer.Add(level.Island);
            ButtonLayer.Add(level.Button);
            if (level.Trail is not null) TrailLayer.Add(level.Trail);
        }
        RefreshItemState();
    }

    public int SectionId { get; }
    public Node IslandLayer { get; } = new("Islands");
    public Node TrailLayer { get; } = new("Trails");
    public Node ButtonLayer { get; } = new("Levels");

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private IEnumerable<UIMapItem> LevelButtons => levels.Select(static level => level.Button);

    /// <summary>Returns the position of a level on the whole map, relative to the middle of its lower end.</summary>
    public static Vec2 GetLevelPosition(int level)
    {
        var index = Math.Max(level - Hub.BeginLevelId, 0);
        return LevelPositions[index % LevelsPerSection] + (0, index / LevelsPerSection * Height);
    }

    /// <summary>Returns how high up the map a level is. 1 stands for ten levels.</summary>
    public static float GetAltitude(int level) => GetLevelPosition(level).Y / Height;

    public UIMapItem? GetLevelItemById(int level) => LevelButtons.FirstOrDefault(button => button.LevelId == level);
    public UIMapItem? GetFirstLevelItemLessStar() => LevelButtons.FirstOrDefault(static button => button.StarCount is 1 or 2);

    /// <summary>Updates all levels and gifts after the player's progress has changed.</summary>
    public void RefreshItemState()
    {
        foreach (var level in levels) level.Refresh();
    }

    /// <summary>Called when the plane leaves a level.</summary>
    public void OnPlaneTookOff(int level) => GetLevelItemById(level)?.SetState(ItemState.Unlock, isPlaneHere: false);

    /// <summary>Called when the plane flies past a level.</summary>
    /// <param name="isForward">False if the plane flies back after a lost level.</param>
    public void OnPlanePassed(int level, bool isForward)
    {
        if (isForward) GetLevelItemById(level)?.UnlockLevel();
        // Each line belongs to the level at its upper end. A plane that flies back down has just left the line above the passed level, which belongs to
        // the next higher level.
        var trailLevel = isForward ? level : level + 1;
        foreach (var other in levels)
            if (other.Button.LevelId == trailLevel) other.Trail?.IsFlown = isForward;
    }

    /// <summary>Adapts the size and the opacity of the levels to their positions on the screen. Hides this part of the map if it isn't visible.</summary>
    /// <param name="screenBottom">The lower end of the visible part of the map.</param>
    /// <param name="screenTop">The upper end of the visible part of the map.</param>
    public void UpdatePerspective(float screenBottom, float screenTop)
    {
        var lowerEdge = SectionId * Height - IslandMargin;
        var upperEdge = (SectionId + 1) * Height + IslandMargin;
        var isVisible = lowerEdge < screenTop && upperEdge > screenBottom;
        IslandLayer.Active = isVisible;
        TrailLayer.Active = isVisible;
        ButtonLayer.Active = isVisible;
        if (!isVisible) return;
        foreach (var level in levels) level.UpdatePerspective(screenBottom, screenTop);
    }
}

namespace Quillet.Game.SideGames;

// Creates the parts of the map when the player scrolls near them.
public sealed partial class JourneyMap
{
    /// <summary>Parts of the map are created when they are this close to the visible part.</summary>
    private const float PreloadDistance = 700;

    /// <summary>The parts of the map that have been created so far.</summary>
    private readonly List<UIMapSection> mapSections = [];

    /// <summary>
    /// Called every frame. Creates the parts of the map that come into view, and adapts the levels and the sky to the player's height on the map.
    /// </summary>
    public void UpdateVisibleSections()
    {
        // The lower and the upper end of the visible part of the map.
        var bottom = FullHeight - scroller.Offset.Y - RealSize.Y - BottomMargin;
        sky.Altitude = Math.Max(0, (bottom + PlaneScreenHeight) / UIMapSection.Height);
        var top = bottom + RealSize.Y;
        CreateSections(bottom, top);
        foreach (var section in mapSections) section.UpdatePerspective(bottom, top);
    }

    /// <summary>Creates the parts of the map near the visible area, at most one per frame.</summary>
    private void CreateSections(float bottom, float top)
    {
        var lastSection = (LevelCount - 1) / UIMapSection.LevelsPerSection;
        var first = Math.Max(0, (int)((bottom - PreloadDistance) / UIMapSection.Height));
        var last = Math.Min(lastSection, (int)((top + PreloadDistance) / UIMapSection.Height));
        for (var id = first; id <= last; id++)
        {
            if (HasSection(id)) continue;
            AddSection(new UIMapSection(id));
            // Create the first three parts in the same frame, so that the player never sees an incomplete map.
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
        // Parts further up the map are further away. Draw them first, behind the others.
        var index = mapSections.Count(other => other.SectionId > section.SectionId);
        mapSections.Add(section);
        section.IslandLayer.SetParent(islandLayer, keepWorldPosition: false, index);
        section.TrailLayer.SetParent(trailLayer, keepWorldPosition: false, index);
        section.ButtonLayer.SetParent(buttonLayer, keepWorldPosition: false, index);
    }
}

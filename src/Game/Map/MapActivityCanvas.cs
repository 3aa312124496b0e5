namespace Quillet.Game;

/// <summary>Shows the panels of activities on the map, one after another. There are none yet.</summary>
public sealed class MapActivityCanvas : Component
{
    /// <param name="banClick">Until it has shown what it pays.</param>
    public void ShowPanel(ActivityEnum type, bool banClick) { }
    public void ClosePanel() { }
}

namespace Quillet.Game;

/// <summary>Shows the panels of activities on the map, one after another. There are none yet.</summary>
public sealed class MapActivityCanvas : Component
{
    /// <summary>By the activities that they belong to. Only these are asked for.</summary>
    public static IReadOnlyDictionary<ActivityEnum, Func<Node>> Panels { get; } = new Dictionary<ActivityEnum, Func<Node>>();

    /// <param name="banClick">Until it has shown what it pays.</param>
    public void ShowPanel(ActivityEnum type, bool banClick) { }
    public void ClosePanel() { }
}

namespace Quillet.Game;

/// <summary>The buttons at the side of the map.</summary>
public sealed class MapSidebar : Component
{
    public void HidePanel() => Node.Active = false;
}

namespace Quillet.Game;

/// <summary>The buttons at the side of the map.</summary>
public sealed class MapSidebar : Component
{
    /// <summary>Opens a tab's panel, or closes it.</summary>
    public void ClickButton(int tab) { }
    public void HidePanel() => Node.Active = false;
}

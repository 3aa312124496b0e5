namespace Quillet.Game;

// Hides the main map without removing it.
public sealed partial class MapWorld
{
    public void ShowOrHidenMap(bool isVisible)
    {
        Content.Active = isVisible;
        Signs.Active = isVisible;
    }
}

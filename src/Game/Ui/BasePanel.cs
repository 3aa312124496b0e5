namespace Quillet.Game;

/// <summary>The base of the panels that the map's side bar opens.</summary>
public abstract class BasePanel : Component
{
    protected MapSidebar? Mapsidebar { get; private set; }

    public virtual void SetNecessaryElement(MapSidebar mapsidebar) => Mapsidebar = mapsidebar;
}

namespace Quillet.Game;

/// <summary>Base class of the panels that the map's side bar opens.</summary>
public abstract class BasePanel : Component
{
    protected MapSidebar? Mapsidebar { get; private set; }

    public virtual void SetNecessaryElement(MapSidebar mapsidebar) => Mapsidebar = mapsidebar;
}

/// <summary>A panel of the map's side bar whose content is a card with rows.</summary>
public abstract class CardPanel(string title, Tone tone) : BasePanel
{
    protected TallCard Card { get; } = new(title, tone);

    public override void SetNecessaryElement(MapSidebar mapsidebar)
    {
        base.SetNecessaryElement(mapsidebar);
        Card.Close = mapsidebar.HidePanel;
    }

    protected override void OnLateUpdate() => Card.FitHeightToRows();

    protected Node CreateNode() => new(title) { Anchor = Anchor.Fill, Children = [Card], Components = [this] };
}

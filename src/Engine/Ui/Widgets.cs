namespace Quillet.Engine;

/// <summary>A node that moves or arranges itself.</summary>
internal interface IWidget
{
    bool ActiveInHierarchy { get; }
    void UpdateLayout();
}

/// <summary>The widgets that take part now. They settle after all else in a frame, so that what is drawn fits together.</summary>
internal sealed class Widgets
{
    private readonly List<IWidget> all = [];

    public void Add(IWidget widget)
    {
        if (!all.Contains(widget)) all.Add(widget);
    }

    public void Update()
    {
        all.RemoveAll(static widget => !widget.ActiveInHierarchy);
        for (var i = 0; i < all.Count; i++)
        {
            try { all[i].UpdateLayout(); }
            catch (Exception error) { Log.Error($"{all[i]} failed: {error.Message}", error); }
        }
    }
}

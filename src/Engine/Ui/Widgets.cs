namespace Quillet.Engine;

/// <summary>A node that arranges its children or itself in each frame.</summary>
internal interface IWidget
{
    bool ActiveInHierarchy { get; }
    void UpdateLayout();
}

/// <summary>The active widgets. They are updated after everything else in a frame, when all positions and sizes are final.</summary>
internal sealed class Widgets
{
    private readonly List<IWidget> widgets = [];

    public void Add(IWidget widget)
    {
        if (!widgets.Contains(widget)) widgets.Add(widget);
    }

    public void Update()
    {
        widgets.RemoveAll(static widget => !widget.ActiveInHierarchy);
        // An update may add widgets, which are updated too.
        for (var i = 0; i < widgets.Count; i++)
        {
            try { widgets[i].UpdateLayout(); }
            catch (Exception error) { Log.Error($"{widgets[i]} failed: {error.Message}", error); }
        }
    }
}

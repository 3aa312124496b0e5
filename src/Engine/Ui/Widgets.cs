namespace Quillet.Engine;

/// <summary>A widget that does something in each frame, such as arranging its children, scrolling, or letting a cursor blink.</summary>
internal interface IWidget
{
    bool ActiveInHierarchy { get; }
    void UpdateLayout();
}

/// <summary>All active widgets. They are updated at the end of a frame, when all positions and sizes are final.</summary>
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
        // The loop also updates widgets that are added while it runs.
        for (var i = 0; i < widgets.Count; i++)
        {
            try { widgets[i].UpdateLayout(); }
            catch (Exception error) { Log.Error($"{widgets[i]} failed: {error.Message}", error); }
        }
    }
}

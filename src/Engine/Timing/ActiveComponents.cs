namespace Quillet.Engine;

/// <summary>The components that take part now, in the order in which they joined.</summary>
internal sealed class ActiveComponents
{
    private readonly List<Component?> running = [];

    public void Add(Component component) => running.Add(component);

    public void Remove(Component component)
    {
        // Left as a hole, since the list may be in the middle of a walk.
        var at = running.IndexOf(component);
        if (at >= 0) running[at] = null;
    }

    public void Update()
    {
        running.RemoveAll(static component => component is null);
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i]?.Update();
    }

    public void LateUpdate()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i]?.LateUpdate();
    }

    public void Notify(AppEvent what, bool value)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i]?.Notify(what, value);
    }
}

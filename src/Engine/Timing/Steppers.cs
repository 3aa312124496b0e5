namespace Quillet.Engine;

/// <summary>The components that take part now, in the order in which they joined.</summary>
internal sealed class Steppers
{
    private readonly List<Component?> running = [];

    public void Add(Component component) => running.Add(component);

    public void Remove(Component component)
    {
        // Left as a hole, since the list may be in the middle of a walk.
        var at = running.IndexOf(component);
        if (at >= 0) running[at] = null;
    }

    public void Step()
    {
        running.RemoveAll(static component => component is null);
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i]?.Step();
    }

    public void LateStep()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i]?.LateStep();
    }

    public void Tell(AppEvent what, bool value)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i]?.Tell(what, value);
    }
}

namespace Quillet.Engine;

/// <summary>The enabled components on active nodes, in the order in which they were enabled.</summary>
internal sealed class ActiveComponents
{
    /// <summary>
    /// The components in the order in which they were enabled. A removed component becomes null at first, because a loop may be using the list. The
    /// next <see cref="Update"/> removes these entries.
    /// </summary>
    private readonly List<Component?> components = [];

    public void Add(Component component) => components.Add(component);

    public void Remove(Component component)
    {
        var index = components.IndexOf(component);
        if (index >= 0) components[index] = null;
    }

    // The following methods don't call components that are added while they run.

    public void Update()
    {
        components.RemoveAll(static component => component is null);
        var count = components.Count;
        for (var i = 0; i < count; i++) components[i]?.Update();
    }

    public void LateUpdate()
    {
        var count = components.Count;
        for (var i = 0; i < count; i++) components[i]?.LateUpdate();
    }

    public void Notify(AppEvent appEvent, bool value)
    {
        var count = components.Count;
        for (var i = 0; i < count; i++) components[i]?.Notify(appEvent, value);
    }
}

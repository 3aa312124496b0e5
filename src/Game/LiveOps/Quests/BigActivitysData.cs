namespace Quillet.Game;

/// <summary>The activity of a holiday.</summary>
public sealed class BigActivitysData
{
    public bool bigActivityOpen { get; private set; }
    public LocalHalloweenData localHalloweenData { get; } = new();

    /// <param name="behaviour">Runs the object's routines.</param>
    public void Init(Component behaviour) { }
}

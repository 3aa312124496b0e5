namespace Quillet.Game;

/// <summary>The arguments of an event with named values.</summary>
public sealed class EventInfo
{
    public Dictionary<string, int> Integers { get; } = [];
    public Dictionary<string, float> Floats { get; } = [];
    public Dictionary<string, string> Strings { get; } = [];
    public Dictionary<string, bool> Booleans { get; } = [];
    public Node? Node { get; set; }
}

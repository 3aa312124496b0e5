namespace Quillet.Game;

/// <summary>The arguments of an event with named values.</summary>
public sealed class EventInfo
{
    public Dictionary<string, int> eventInteger { get; } = [];
    public Dictionary<string, float> eventFloat { get; } = [];
    public Dictionary<string, string> eventString { get; } = [];
    public Dictionary<string, bool> eventBool { get; } = [];
    public Node? eventObject { get; set; }
}

using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>Compares each response for a record with the previous one, and notifies the listener of the differences.</summary>
internal sealed class RecordObserver(IFireBaseListener listener, string path)
{
    private string? previousJson;

    public IFireBaseListener Listener => listener;
    public string Path => path;

    /// <param name="json">The record's current content. Empty if the record doesn't exist.</param>
    public void Update(string json)
    {
        if (json == previousJson) return;
        var oldChildren = ParseChildren(previousJson);
        var newChildren = ParseChildren(json);
        previousJson = json;
        listener.OnValueChanged(this, new(path, json));
        foreach (var (name, child) in newChildren)
        {
            if (!oldChildren.TryGetValue(name, out var old)) listener.OnChildAdded(this, new($"{path}/{name}", child));
            else if (old != child) listener.OnChildChanged(this, new($"{path}/{name}", child));
        }
        foreach (var (name, child) in oldChildren)
            if (!newChildren.ContainsKey(name)) listener.OnChildRemoved(this, new($"{path}/{name}", child));
    }

    /// <summary>
    /// Returns the values in a record by their names. If the record is a list, the name of an element is its id, or its index if it has no id.
    /// </summary>
    private static Dictionary<string, string> ParseChildren(string? json)
    {
        if (string.IsNullOrEmpty(json)) return [];
        return JToken.Parse(json) switch
        {
            JObject record => record.Properties().ToDictionary(static child => child.Name, static child => $"{child.Value}"),
            JArray list => list.Select(static (child, i) => (Name: (child as JObject)?["id"]?.ToString() ?? $"{i}", Text: $"{child}"))
                .DistinctBy(static child => child.Name).ToDictionary(static child => child.Name, static child => child.Text),
            _ => [],
        };
    }
}

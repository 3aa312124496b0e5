using Newtonsoft.Json.Linq;

namespace Quillet.Service;

/// <summary>Applies changes to a JSON object, for example to a configuration that ships with the game.</summary>
public static class JsonChanges
{
    /// <summary>The name of the property that lists a file's changes to another file.</summary>
    public const string PropertyName = "Changes";

    /// <summary>
    /// Copies all changed values to the target; null removes a property. An array is replaced as a whole, unless its objects have an "id" or a
    /// "subworld", which is the number of a garden. Objects with the same id or number are then merged, and new ones added.
    /// </summary>
    public static void Merge(JObject target, JObject changes)
    {
        foreach (var (name, change) in changes)
        {
            if (change is null or { Type: JTokenType.Null }) target.Remove(name);
            else if (change is JObject objectChanges)
            {
                if (target[name] is not JObject) target[name] = new JObject();
                Merge((JObject)target[name]!, objectChanges);
            }
            else if (target[name] is JArray targetItems && change is JArray changedItems && changedItems.All(HasId)) MergeItems(targetItems, changedItems);
            else target[name] = change.DeepClone();
        }
    }

    private static void MergeItems(JArray target, JArray changedItems)
    {
        foreach (var changedItem in changedItems.Cast<JObject>())
        {
            var targetItem = target.FirstOrDefault(item => FindId(item) == FindId(changedItem)) as JObject;
            if (targetItem is null)
            {
                targetItem = [];
                target.Add(targetItem);
            }
            Merge(targetItem, changedItem);
        }
    }

    private static bool HasId(JToken item) => FindId(item) is not null;

    private static string? FindId(JToken item) => item is JObject properties ? (properties["id"] ?? properties["subworld"])?.ToString() : null;
}

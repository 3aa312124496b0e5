using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// The activities on the map by their ids. An activity has a time limit and several steps, and each step brings a reward. The activities are stored and sent
/// as JSON.
/// </summary>
public sealed class ActivityData
{
    [JsonProperty("activitys")]
    public OrderedDictionary<string, ActivityItemData> Activities = [];
}

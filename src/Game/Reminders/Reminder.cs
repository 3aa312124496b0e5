using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>A reminder that will be shown later. It is stored as JSON. A new reminder replaces the one with the same id.</summary>
/// <param name="Due">When the reminder is shown, in the player's local time.</param>
public sealed record Reminder(
    [property: JsonProperty("id")] int Id,
    [property: JsonProperty("due")] DateTime Due,
    [property: JsonProperty("type")] string Type,
    [property: JsonProperty("title")] string Title,
    [property: JsonProperty("message")] string Message);

using Newtonsoft.Json;

namespace Quillet.Service.Endpoints;

/// <summary>A player in a tournament's room. Stored as JSON, so the keys in the JSON can't change.</summary>
/// <param name="LastStarTime">When the player got the latest star. Of players with the same number of stars, the earliest is ranked first.</param>
internal sealed record RoomMember(
    string Name,
    [property: JsonProperty("Head")] int AvatarNumber,
    [property: JsonProperty("Star")] int StarCount,
    [property: JsonProperty("Since")] DateTime JoinTime,
    [property: JsonProperty("Reached")] DateTime LastStarTime);

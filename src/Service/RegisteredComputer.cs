using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>
/// A computer that has registered with the service, stored under the hash of its secret. The keys in its JSON can't change. A second document of this type is
/// stored under the computer's device id, and only has the same <see cref="FirstPlayerId"/>.
/// </summary>
/// <param name="FirstPlayerId">The id of the player for whom the computer was registered. It never changes.</param>
/// <param name="OwnerId">The id of the player to whom the computer belongs now, if that is another one.</param>
/// <param name="IsSignedOut">Whether the computer was signed out and hasn't signed in since.</param>
/// <param name="DeviceId">The device id that belongs to this computer.</param>
internal sealed record RegisteredComputer(
    [property: JsonProperty("Id")] string FirstPlayerId,
    [property: JsonProperty("Of")] string? OwnerId = null,
    [property: JsonProperty("IsOut")] bool IsSignedOut = false,
    [property: JsonProperty("Device")] string? DeviceId = null)
{
    /// <summary>The id of the player to whom the computer belongs.</summary>
    [JsonIgnore]
    public string PlayerId => OwnerId ?? FirstPlayerId;
}

using System.Text;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>Base class of messages that are sent as JSON objects.</summary>
public abstract class SerializablePacket
{
    public byte[] ToBytes() => Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(this));

    /// <exception cref="JsonException">The bytes aren't a JSON object of this type.</exception>
    public static T FromBytes<T>(byte[] bytes) where T : SerializablePacket =>
        JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(bytes)) ?? throw new JsonException("The message is empty");
}

/// <summary>The request that the game sends when it starts.</summary>
public sealed class ReqLoginData : SerializablePacket
{
    public string DeviceId = "", platform = "";
    public int ShopRandId;
}

public sealed class RepLoginPacket : SerializablePacket
{
    public const int KnownPlayer = 200, NewPlayer = 201;

    /// <summary>Whether the player is new: <see cref="KnownPlayer"/> or <see cref="NewPlayer"/>.</summary>
    public int code;

    public string storeId = "";
}

/// <summary>Requests the current offers of the shop.</summary>
public sealed class ReqGiftData : SerializablePacket
{
    public string DeviceId = "";
    public int Version;
    public string platform = "";

    /// <summary>The ids of the offers that the player has bought. The service remembers them.</summary>
    public IReadOnlyList<int>? Bought = [];
}

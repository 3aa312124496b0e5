using System.Text;
using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>Something that is sent as an object in JSON.</summary>
public abstract class SerializablePacket
{
    public byte[] ToBytes() => Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(this));

    /// <exception cref="JsonException">It is no object.</exception>
    public static T FromBytes<T>(byte[] bytes) where T : SerializablePacket =>
        JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(bytes)) ?? throw new JsonException("The message is empty");
}

/// <summary>The game was started.</summary>
public sealed class ReqLoginData : SerializablePacket
{
    public string DeviceId = "", platform = "";
    public int ShopRandId;
}

public sealed class RepLoginPacket : SerializablePacket
{
    public const int Known = 200, New = 201;

    public int code;
    public string storeId = "";
}

/// <summary>What is offered now?</summary>
public sealed class ReqGiftData : SerializablePacket
{
    public string DeviceId = "";
    public int Version;
    public string platform = "";
    /// <summary>Offers that the player bought, so that the service marks them.</summary>
    public IReadOnlyList<int>? Bought = [];
}

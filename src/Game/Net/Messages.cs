using System.Buffers.Binary;
using System.Text;
using Quillet.Service;

namespace Quillet.Game;

public enum ResponseStatus { Default, Success, Timeout, Error }

public delegate void ResponseCallback(ResponseStatus status, IncommingMessage response);

/// <summary>The service's response to a message. Both have the same code, which identifies the kind of message.</summary>
public sealed class IncommingMessage(short opCode, byte[] data, ResponseStatus status)
{
    public short OpCode => opCode;
    public ResponseStatus Status => status;
    public bool HasData => data.Length > 0;

    public byte[] AsBytes() => data;
    public string AsString(string defaultValue = "") => HasData ? Encoding.UTF8.GetString(data) : defaultValue;
    public int AsInt() => BinaryPrimitives.ReadInt32BigEndian(data);
    public T Deserialize<T>() where T : SerializablePacket => SerializablePacket.FromBytes<T>(data);
}

/// <summary>Handles the responses to one kind of message, which is identified by its code.</summary>
public interface IPacketHandler
{
    short OpCode { get; }
    void Handle(IncommingMessage message);
}

namespace Quillet.Game;

/// <summary>
/// Handles all messages with an operation code: <c>network.SetHandler(new PacketHandler(32002, message => Show(message.AsString())))</c>
/// </summary>
public sealed class PacketHandler(short opCode, Action<IncommingMessage> handle) : IPacketHandler
{
    public short OpCode => opCode;

    public void Handle(IncommingMessage message) => handle(message);
}

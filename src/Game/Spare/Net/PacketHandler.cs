namespace Quillet.Game;

/// <summary>Takes all answers under one code with a method: <c>network.SetHandler(new PacketHandler(32002, answer => Show(answer.AsString())))</c></summary>
public sealed class PacketHandler(short opCode, Action<IncommingMessage> handle) : IPacketHandler
{
    public short OpCode => opCode;

    public void Handle(IncommingMessage message) => handle(message);
}

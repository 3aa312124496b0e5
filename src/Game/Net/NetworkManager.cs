using System.Buffers.Binary;
using System.Text;
using System.Text.RegularExpressions;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Messages under a code, each with one answer, which goes to whoever handles that code: also when there is none, as
/// <c>{"code":500}</c>, or as <c>{"code":501}</c> when it takes too long.
/// </summary>
public sealed partial class NetworkManager : Component
{
    private const int LongestWait = 30;

    private readonly Dictionary<short, IPacketHandler> m_Handlers = [];
    private readonly List<Request> open = [];
    private string url = "";

    /// <summary>Where the next messages go.</summary>
    public void SetUrl(string url) => this.url = url;

    /// <summary>In place of any other of that code.</summary>
    public void SetHandler(IPacketHandler handler) => m_Handlers[handler.OpCode] = handler;

    public void RemoveHandler(IPacketHandler handler)
    {
        if (m_Handlers.GetValueOrDefault(handler.OpCode) == handler) m_Handlers.Remove(handler.OpCode);
    }

    public void SendMessage(short opCode, SerializablePacket packet, ResponseCallback? callback = null, int timeoutSecs = LongestWait) =>
        SendMessage(opCode, packet.ToBytes(), callback, timeoutSecs);
    public void SendMessage(short opCode, string data, ResponseCallback? callback = null, int timeoutSecs = LongestWait) =>
        SendMessage(opCode, Encoding.UTF8.GetBytes(data), callback, timeoutSecs);
    public void SendMessage(short opCode, int data, ResponseCallback? callback = null, int timeoutSecs = LongestWait)
    {
        var bytes = new byte[sizeof(int)];
        BinaryPrimitives.WriteInt32BigEndian(bytes, data);
        SendMessage(opCode, bytes, callback, timeoutSecs);
    }

    /// <param name="callback">Told before the handler.</param>
    public void SendMessage(short opCode, byte[] data, ResponseCallback? callback = null, int timeoutSecs = LongestWait)
    {
        var body = Encoding.UTF8.GetString(data);
        KeelLog.Log.Info($"url: {url}, Opcode: {opCode}, Send Message {Mask(body)}");
        var (to, sent) = (url, Stage.Clock.UtcNow);
        PlayerSecret.SendAuthenticated(Ask, answer =>
        {
            open.RemoveAll(static request => request.IsDone);
            var late = answer.Status == 0 && timeoutSecs > 0 && (Stage.Clock.UtcNow - sent).TotalSeconds >= timeoutSecs;
            var message = answer.Succeeded ? new IncommingMessage(opCode, answer.Bytes, ResponseStatus.Success)
                : late ? new IncommingMessage(opCode, """{"code":501}"""u8.ToArray(), ResponseStatus.Timeout)
                : new IncommingMessage(opCode, """{"code":500}"""u8.ToArray(), ResponseStatus.Error);
            callback?.Invoke(message.Status, message);
            HandleMessage(message);
        });

        Request Ask(IReadOnlyList<(string, string)> headers)
        {
            var request = new Request(to) { Method = HttpMethod.Put, Body = body, Headers = headers, TimeOut = timeoutSecs };
            open.Add(request);
            return request;
        }
    }

    protected override void OnDestroy()
    {
        foreach (var request in open) request.Abort();
    }

    /// <summary>A handler that fails disturbs no other.</summary>
    private void HandleMessage(IncommingMessage message)
    {
        if (!m_Handlers.TryGetValue(message.OpCode, out var handler))
        {
            KeelLog.Log.Error($"Http is missing a handler. OpCode: {message.OpCode}");
            return;
        }
        try
        {
            handler.Handle(message);
            KeelLog.Log.Info($"Success to handle a message {Mask(message.AsString())}. OpCode: {message.OpCode}");
        }
        // No fault of the game's: it is as if no answer had come.
        catch (Newtonsoft.Json.JsonException) { KeelLog.Log.Info($"A message can't be read. OpCode: {message.OpCode}"); }
        catch (Exception error)
        {
            KeelLog.Log.Error($"Failed to handle a message. OpCode: {message.OpCode}");
            KeelLog.Log.Exception(error);
        }
    }

    /// <summary>Whoever reads the log doesn't learn who the player is.</summary>
    private static string Mask(string json) => Personal().Replace(json, "***");

    [GeneratedRegex("""(?<="\w*(Id|ID|id|[Mm]ail)"\s*:\s*")[^"]+""")]
    private static partial Regex Personal();
}

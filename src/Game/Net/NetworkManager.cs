using System.Buffers.Binary;
using System.Text;
using System.Text.RegularExpressions;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Sends messages to the service. Each kind of message has a code, and a handler that receives the responses. If a request fails, the handler
/// receives <c>{"code":500}</c>; after a timeout, <c>{"code":501}</c>.
/// </summary>
public sealed partial class NetworkManager : Component
{
    private const int DefaultTimeoutSeconds = 30;

    private readonly Dictionary<short, IPacketHandler> handlers = [];
    private readonly List<Request> openRequests = [];
    private string url = "";

    /// <summary>Sets the address for all following messages.</summary>
    public void SetUrl(string url) => this.url = url;

    /// <summary>Sets the handler for a kind of message. A previous handler for the same kind is replaced.</summary>
    public void SetHandler(IPacketHandler handler) => handlers[handler.OpCode] = handler;

    public void RemoveHandler(IPacketHandler handler)
    {
        if (handlers.GetValueOrDefault(handler.OpCode) == handler) handlers.Remove(handler.OpCode);
    }

    public void SendMessage(short opCode, SerializablePacket packet, ResponseCallback? callback = null, int timeoutSeconds = DefaultTimeoutSeconds) =>
        SendMessage(opCode, packet.ToBytes(), callback, timeoutSeconds);

    public void SendMessage(short opCode, int data, ResponseCallback? callback = null, int timeoutSeconds = DefaultTimeoutSeconds)
    {
        var bytes = new byte[sizeof(int)];
        BinaryPrimitives.WriteInt32BigEndian(bytes, data);
        SendMessage(opCode, bytes, callback, timeoutSeconds);
    }

    public void SendMessage(short opCode, byte[] data, ResponseCallback? callback = null, int timeoutSeconds = DefaultTimeoutSeconds) =>
        SendMessage(opCode, Encoding.UTF8.GetString(data), callback, timeoutSeconds);

    /// <param name="callback">Called with the response, before the handler for this kind of message.</param>
    public void SendMessage(short opCode, string data, ResponseCallback? callback = null, int timeoutSeconds = DefaultTimeoutSeconds)
    {
        KeelLog.Log.Info($"url: {url}, Opcode: {opCode}, Send Message {Mask(data)}");
        // Copy the address now, because SetUrl may change it before the request is created.
        var address = url;
        var sendTime = Stage.Clock.UtcNow;
        PlayerSecret.SendAuthenticated(headers => CreateRequest(address, headers, data, timeoutSeconds), response =>
        {
            openRequests.RemoveAll(static request => request.IsDone);
            var duration = Stage.Clock.UtcNow - sendTime;
            var hasTimedOut = response.Status == 0 && timeoutSeconds > 0 && duration.TotalSeconds >= timeoutSeconds;
            var message = CreateMessage(opCode, response, hasTimedOut);
            callback?.Invoke(message.Status, message);
            HandleMessage(message);
        });
    }

    protected override void OnDestroy()
    {
        foreach (var request in openRequests) request.Abort();
    }

    private Request CreateRequest(string address, IReadOnlyList<(string, string)> headers, string body, int timeoutSeconds)
    {
        var request = new Request(address) { Method = HttpMethod.Put, Headers = headers, Body = body, TimeoutSeconds = timeoutSeconds };
        openRequests.Add(request);
        return request;
    }

    private static IncommingMessage CreateMessage(short opCode, Request response, bool hasTimedOut)
    {
        if (response.Succeeded) return new(opCode, response.Bytes, ResponseStatus.Success);
        return hasTimedOut
            ? new(opCode, """{"code":501}"""u8.ToArray(), ResponseStatus.Timeout)
            : new(opCode, """{"code":500}"""u8.ToArray(), ResponseStatus.Error);
    }

    /// <summary>Passes a response to its handler. If the handler throws an exception, it is logged, so that it doesn't affect other handlers.</summary>
    private void HandleMessage(IncommingMessage message)
    {
        if (!handlers.TryGetValue(message.OpCode, out var handler))
        {
            KeelLog.Log.Error($"Http is missing a handler. OpCode: {message.OpCode}");
            return;
        }
        try
        {
            handler.Handle(message);
            KeelLog.Log.Info($"Success to handle a message {Mask(message.AsString())}. OpCode: {message.OpCode}");
        }
        // Not logged as an error, because the response comes from outside the game.
        catch (Newtonsoft.Json.JsonException) { KeelLog.Log.Info($"A message can't be read. OpCode: {message.OpCode}"); }
        catch (Exception error)
        {
            KeelLog.Log.Error($"Failed to handle a message. OpCode: {message.OpCode}");
            KeelLog.Log.Exception(error);
        }
    }

    /// <summary>Replaces ids and e-mail addresses by "***", so that they don't appear in the log.</summary>
    private static string Mask(string json) => PersonalValue().Replace(json, "***");

    [GeneratedRegex("""(?<="\w*(Id|ID|id|[Mm]ail)"\s*:\s*")[^"]+""")]
    private static partial Regex PersonalValue();
}

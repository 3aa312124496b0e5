using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Sends changes of records to the service. Only one is sent at a time, so that an older value can't overwrite a newer one.</summary>
internal sealed class RecordWriter
{
    /// <summary>Changes that the service hasn't confirmed yet. The first one is being sent.</summary>
    private readonly Queue<(WriteRecordRequest Change, Action<bool>? OnCompleted)> pendingChanges = new();

    /// <summary>Replaces a whole record.</summary>
    public void Replace(string path, JToken record, Action<bool>? onCompleted) => Send(path, record, isPart: false, onCompleted);

    /// <summary>Changes only the given values of a record.</summary>
    public void Update(string path, JObject values, Action<bool>? onCompleted) => Send(path, values, isPart: true, onCompleted);

    private void Send(string path, JToken json, bool isPart, Action<bool>? onCompleted)
    {
        pendingChanges.Enqueue((new(path, json.ToString(Formatting.None), isPart), onCompleted));
        if (pendingChanges.Count == 1) SendNext();
    }

    private void SendNext()
    {
        var (change, onCompleted) = pendingChanges.Peek();
        ServiceClient.Send<EmptyResponse>(FriendPaths.WriteRecord, change, response =>
        {
            pendingChanges.Dequeue();
            if (pendingChanges.Count > 0) SendNext();
            onCompleted?.Invoke(response is not null);
        });
    }
}

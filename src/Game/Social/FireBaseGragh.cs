using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Reads and writes the records that friends share, and saves shared pictures. All callbacks run on the main thread. Methods without an error
/// callback don't report failures. The service only accepts certain paths, each with its own rules.
/// </summary>
public static partial class FireBaseGragh
{
    // The error codes that callbacks receive
    private const int NotReady = 1, Failed = 4, NoData = 9;

    /// <summary>The number of seconds after which a record is requested again, if a listener waits for its changes.</summary>
    private const float PollInterval = 20;

    private static readonly PerStage<bool> HasStarted = new();
    private static readonly PerStage<RecordWriter> Writer = new(static () => new());
    private static readonly PerStage<List<RecordObserver>> Observers = new(static () => []);

    public static bool IsReady => HasStarted.Value;

    public static void Init() => Stage.Post(static () =>
    {
        HasStarted.Value = true;
        EventDispatcher.TriggerEvent(GlobalEvents.FirebaseInitSuccess);
        AppFacade.Instance.GetFireBaseManager.IsServiceReady = true;
    });

    // ---- records ----

    /// <summary>Reads a record as JSON.</summary>
    /// <param name="onSuccess">Called with an empty text if the record doesn't exist.</param>
    public static void GetJsonFormFirebaseData(string path, Action<string> onSuccess) => GetJsonFormFirebaseData(path, onSuccess, (code, _) =>
    {
        if (code == NoData) onSuccess("");
    });

    public static void GetJsonFormFirebaseData(string path, Action<string> onSuccess, Action<int, string> onError)
    {
        if (!IsReady)
        {
            onError(NotReady, "FirebaseDatabase is null");
            return;
        }
        ServiceClient.Send<ReadRecordResponse>(FriendPaths.ReadRecord, new ReadRecordRequest(path), record =>
        {
            if (record is null) onError(Failed, "There was no answer");
            else if (record.Json is null) onError(NoData, $"{path} DataPath no data");
            else onSuccess(record.Json);
        });
    }

    /// <summary>Writes several values of a record. The other values of the record stay as they are.</summary>
    public static void UpdateChildrenAsyncToFirebaseData(string dataPath, IReadOnlyDictionary<string, string> values, Action<bool>? onCompleted)
    {
        if (dataPath == "" || values.Count == 0) onCompleted?.Invoke(false);
        else if (IsReady) Writer.Value.Update(dataPath, JObject.FromObject(values), onCompleted);
    }

    // ---- listeners ----

    /// <summary>Registers a listener for changes of a record. If it is registered twice, it receives each event twice.</summary>
    public static void RegisterListener(IFireBaseListener listener, string path)
    {
        if (IsReady) Observers.Value.Add(new(listener, path));
    }

    public static void RemoveListener(IFireBaseListener listener, string path) =>
        Observers.Value.RemoveAll(observer => observer.Listener == listener && observer.Path == path);

    /// <summary>Requests all records that have a listener, at regular intervals. Runs until the game is closed.</summary>
    internal static IEnumerator<Wait> PollRecords()
    {
        while (true)
        {
            foreach (var observer in Observers.Value.ToArray()) GetJsonFormFirebaseData(observer.Path, json => Update(observer, json));
            yield return Wait.Seconds(PollInterval);
        }
    }

    private static void Update(RecordObserver observer, string json)
    {
        var isRegistered = Observers.Value.Contains(observer);
        if (isRegistered) observer.Update(json);
    }

    // ---- shared pictures ----

    /// <summary>Saves a picture on this computer.</summary>
    /// <param name="onCompleted">Called with the address of the file, or with "error" if it couldn't be saved.</param>
    public static void UploadFileFirebaseStorage(byte[] data, string name, Action<string> onCompleted) => Stage.Post(() =>
    {
        try { onCompleted(SharedPictures.Save(data, name)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            KeelLog.Log.Info($"The picture can't be saved: {error.Message}");
            onCompleted("error");
        }
    });
}

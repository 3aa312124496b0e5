using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Reads and writes the records that friends share, and saves shared pictures. All callbacks run on the main thread. Methods without an error
/// callback don't report failures. The service only accepts certain paths, each with its own rules.
/// </summary>
public static partial class FireBaseGragh
{
    /// <summary>The error codes that callbacks receive.</summary>
    private const int NotReady = 1, Failed = 4, NoData = 9;

    /// <summary>The number of seconds after which a record is requested again, if a listener waits for its changes.</summary>
    private const float PollInterval = 20;

    private static readonly PerStage<List<RecordObserver>> Observers = new(static () => []);
    private static readonly PerStage<bool> HasStarted = new();

    /// <summary>Changes that the service hasn't confirmed yet. The first one is being sent.</summary>
    private static readonly PerStage<Queue<(WriteRecordRequest Change, Action<bool>? OnCompleted)>> PendingChanges = new(static () => []);

    public static bool IsReady => HasStarted.Value;

    /// <summary>The folder in which shared pictures are saved. It is a subfolder of the player's own pictures. Created if it doesn't exist.</summary>
    private static string PictureFolder
    {
        get
        {
            // With DoNotVerify, the path is returned even if the folder for pictures doesn't exist yet.
            var ownPictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);
            var folder = Stage.IsHeadless ? Path.Combine(Stage.DataFolder, "image") : Path.Combine(ownPictures, "Quillet");
            return Directory.CreateDirectory(folder).FullName;
        }
    }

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

    /// <summary>Writes a single value of a record.</summary>
    /// <param name="dataPath">The record's path, followed by the name of the value.</param>
    public static void UploadValueToFirebaseData(string dataPath, string value, Action<bool>? onCompleted)
    {
        var separator = dataPath.LastIndexOf('/');
        if (separator < 0 || value == "" || !IsReady) onCompleted?.Invoke(false);
        else Write(dataPath[..separator], new JObject { [dataPath[(separator + 1)..]] = value }, onCompleted, isPart: true);
    }

    public static void UploadJsonToFirebaseData(string dataPath, string json, Action<bool>? onCompleted)
    {
        if (IsReady) Write(dataPath, JToken.Parse(json), onCompleted);
    }

    public static void UpdateChildrenAsyncToFirebaseData(string dataPath, IReadOnlyDictionary<string, string> values, Action<bool>? onCompleted)
    {
        if (dataPath == "" || values.Count == 0) onCompleted?.Invoke(false);
        else if (IsReady) Write(dataPath, JObject.FromObject(values), onCompleted, isPart: true);
    }

    /// <summary>Writes several values in one transaction: all of them or none. The keys are complete paths.</summary>
    public static void UpdateAtomically(IReadOnlyDictionary<string, string> values, Action<bool>? onCompleted)
    {
        if (IsReady) Write("", JObject.FromObject(values), onCompleted, isPart: true);
    }

    /// <param name="isPart">True to change only the given values of the record, false to replace the whole record.</param>
    private static void Write(string path, JToken json, Action<bool>? onCompleted, bool isPart = false)
    {
        PendingChanges.Value.Enqueue((new(path, json.ToString(Newtonsoft.Json.Formatting.None), isPart), onCompleted));
        if (PendingChanges.Value.Count == 1) SendNext();
    }

    /// <summary>Sends the next change. Only one is sent at a time, so that an older value can't overwrite a newer one.</summary>
    private static void SendNext()
    {
        var (change, onCompleted) = PendingChanges.Value.Peek();
        ServiceClient.Send<EmptyResponse>(FriendPaths.WriteRecord, change, response =>
        {
            PendingChanges.Value.Dequeue();
            if (PendingChanges.Value.Count > 0) SendNext();
            onCompleted?.Invoke(response is not null);
        });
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
        try
        {
            SafeFile.Write(GetPicturePath(name), data);
            onCompleted(new Uri(GetPicturePath(name)).AbsoluteUri);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            KeelLog.Log.Info($"The picture can't be saved: {error.Message}");
            onCompleted("error");
        }
    });

    /// <exception cref="IOException">The name isn't a plain file name. It could lead to another folder.</exception>
    private static string GetPicturePath(string name)
    {
        var isPlainName = name != "" && name == Path.GetFileName(name) && name is not ("." or "..");
        if (!isPlainName) throw new IOException($"The picture can't be saved as \"{name}\". The name must be a plain file name.");
        return Path.Combine(PictureFolder, name);
    }
}

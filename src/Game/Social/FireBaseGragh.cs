using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The way to the records that friends share, and to shared pictures. The service has a rule for each path, and knows no others. All
/// callbacks come on the main thread; who reads without an error callback hears nothing of a failure.
/// </summary>
public static class FireBaseGragh
{
    private const int NotReady = 1, Failed = 4, NoData = 9;
    private const float LookEach = 20;

    private static readonly PerStage<List<Watch>> watches = new(static () => []);
    private static readonly PerStage<bool> ready = new();
    private static readonly PerStage<Queue<(WriteRecordRequest Change, Action<bool>? Success)>> changes = new(static () => []);

    public static bool IsReady => ready.Value;

    /// <summary>Where shared pictures lie: among the player's own. Who hasn't any yet has a place for them then.</summary>
    private static string Pictures => Directory.CreateDirectory(Stage.Headless ? Path.Combine(Stage.DataFolder, "image")
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify), "Quillet")).FullName;

    public static void Init() => Stage.Post(static () =>
    {
        ready.Value = true;
        EventDispatcher.TriggerEvent(GlobalEvents.FirebaseInitSuccess);
        AppFacade.Instance.GetFireBaseManager.isLogIn = true;
    });

    // ---- records ----

    /// <param name="result">Gets an empty text if there is no such record.</param>
    public static void GetJsonFormFirebaseData(string path, Action<string> result) => GetJsonFormFirebaseData(path, result, (code, _) =>
    {
        if (code == NoData) result("");
    });

    public static void GetJsonFormFirebaseData(string path, Action<string> result, Action<int, string> error)
    {
        if (!IsReady)
        {
            error(NotReady, "FirebaseDatabase is null");
            return;
        }
        ServiceClient.Send<ReadRecordResponse>(FriendPaths.ReadRecord, new ReadRecordRequest(path), record =>
        {
            if (record is null) error(Failed, "There was no answer");
            else if (record.Json is null) error(NoData, $"{path} DataPath no data");
            else result(record.Json);
        });
    }

    /// <summary>The plain value of a record that has one.</summary>
    public static void GetDataFormFirebaseData(string path, Action<string> result) => GetJsonFormFirebaseData(path, json =>
    {
        if (json != "" && JToken.Parse(json) is JValue { Value: not null } value) result($"{value}");
    });

    /// <param name="dataPath">Ends in the name of the value.</param>
    public static void UploadValueToFirebaseData(string dataPath, string value, Action<bool>? success)
    {
        var end = dataPath.LastIndexOf('/');
        if (end < 0 || value == "" || !IsReady) success?.Invoke(false);
        else Write(dataPath[..end], new JObject { [dataPath[(end + 1)..]] = value }, success, isPart: true);
    }

    public static void UploadJsonToFirebaseData(string dataPath, string json, Action<bool>? success)
    {
        if (IsReady) Write(dataPath, JToken.Parse(json), success);
    }

    public static void UpdateChildrenAsyncToFirebaseData(string dataPath, IReadOnlyDictionary<string, string> values, Action<bool>? success)
    {
        if (dataPath == "" || values.Count == 0) success?.Invoke(false);
        else if (IsReady) Write(dataPath, JObject.FromObject(values), success, isPart: true);
    }

    /// <summary>Values under their whole paths, all of them or none.</summary>
    public static void UpdateAtomically(IReadOnlyDictionary<string, string> values, Action<bool>? success)
    {
        if (IsReady) Write("", JObject.FromObject(values), success, isPart: true);
    }

    private static void Write(string path, JToken json, Action<bool>? success, bool isPart = false)
    {
        changes.Value.Enqueue((new(path, json.ToString(Newtonsoft.Json.Formatting.None), isPart), success));
        if (changes.Value.Count == 1) SendNext();
    }

    /// <summary>One after the other, or an older value could arrive last and stay.</summary>
    private static void SendNext()
    {
        var (change, success) = changes.Value.Peek();
        ServiceClient.Send<EmptyResponse>(FriendPaths.WriteRecord, change, done =>
        {
            changes.Value.Dequeue();
            if (changes.Value.Count > 0) SendNext();
            success?.Invoke(done is not null);
        });
    }

    // ---- listeners ----

    /// <summary>Twice registered, it hears all twice.</summary>
    public static void RegisterListener(IFireBaseListener listener, string path)
    {
        if (IsReady) watches.Value.Add(new(listener, path));
    }

    public static void RemoveListener(IFireBaseListener listener, string path) =>
        watches.Value.RemoveAll(watch => watch.Listener == listener && watch.Path == path);

    /// <summary>Looks at what somebody listens to, for as long as the game runs.</summary>
    internal static IEnumerator<Wait> PollRecords()
    {
        while (true)
        {
            foreach (var watch in watches.Value.ToArray()) GetJsonFormFirebaseData(watch.Path, watch.Tell);
            yield return Wait.Seconds(LookEach);
        }
    }

    // ---- shared pictures ----

    /// <param name="downloadUrl">Gets the address, or "error".</param>
    public static void UploadFileFirebaseStorage(byte[] data, string uploadName, Action<string> downloadUrl) => Stage.Post(() =>
    {
        try
        {
            SafeFile.Write(PictureFile(uploadName), data);
            downloadUrl(new Uri(PictureFile(uploadName)).AbsoluteUri);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            KeelLog.Log.Info($"The picture can't be kept: {error.Message}");
            downloadUrl("error");
        }
    });

    public static void UploadFileFirebaseStorage(string filePath, string uploadName, Action<string> downloadUrl) =>
        UploadFileFirebaseStorage(File.ReadAllBytes(filePath), uploadName, downloadUrl);

    public static void DownloadFromFirebaseStorage(string uploadName, string pathToSave)
    {
        try { File.Copy(PictureFile(uploadName), pathToSave, true); }
        catch (IOException error) { KeelLog.Log.Exception(error); }
    }

    /// <exception cref="IOException">The name would lead elsewhere.</exception>
    private static string PictureFile(string name) => name != "" && name == Path.GetFileName(name) && name is not ("." or "..")
        ? Path.Combine(Pictures, name)
        : throw new IOException("This is no file's name");

    /// <summary>A record that somebody listens to, as it was when it was looked at last.</summary>
    private sealed class Watch(IFireBaseListener listener, string path)
    {
        private string? known;

        public IFireBaseListener Listener => listener;
        public string Path => path;

        public void Tell(string json)
        {
            if (json == known || !watches.Value.Contains(this)) return;
            var (before, now) = (Children(known), Children(json));
            known = json;
            listener.OnValueChanged(this, new(path, json));
            foreach (var (name, child) in now)
            {
                if (!before.TryGetValue(name, out var old)) listener.OnChildAdded(this, new($"{path}/{name}", child));
                else if (old != child) listener.OnChildChanged(this, new($"{path}/{name}", child));
            }
            foreach (var (name, child) in before)
                if (!now.ContainsKey(name)) listener.OnChildRemoved(this, new($"{path}/{name}", child));
        }

        /// <summary>By their names; those of a list by their ids.</summary>
        private static Dictionary<string, string> Children(string? json) => string.IsNullOrEmpty(json) ? [] : JToken.Parse(json) switch
        {
            JObject record => record.Properties().ToDictionary(static child => child.Name, static child => $"{child.Value}"),
            JArray list => list.Select(static (child, i) => (Name: (child as JObject)?["id"]?.ToString() ?? $"{i}", Text: $"{child}"))
                .DistinctBy(static child => child.Name).ToDictionary(static child => child.Name, static child => child.Text),
            _ => [],
        };
    }
}

using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// Other ways to read and write records, and to save shared pictures.
public static partial class FireBaseGragh
{
    /// <summary>Reads a record that consists of a single value. The callback isn't called for other records.</summary>
    public static void GetDataFormFirebaseData(string path, Action<string> onSuccess) => GetJsonFormFirebaseData(path, json =>
    {
        if (json != "" && JToken.Parse(json) is JValue { Value: not null } value) onSuccess($"{value}");
    });

    /// <summary>Writes a single value of a record.</summary>
    /// <param name="dataPath">The record's path, followed by the name of the value.</param>
    public static void UploadValueToFirebaseData(string dataPath, string value, Action<bool>? onCompleted)
    {
        var separator = dataPath.LastIndexOf('/');
        if (separator < 0 || value == "" || !IsReady)
        {
            onCompleted?.Invoke(false);
            return;
        }
        var recordPath = dataPath[..separator];
        var valueName = dataPath[(separator + 1)..];
        Writer.Value.Update(recordPath, new JObject { [valueName] = value }, onCompleted);
    }

    /// <summary>Replaces a whole record.</summary>
    public static void UploadJsonToFirebaseData(string dataPath, string json, Action<bool>? onCompleted)
    {
        if (IsReady) Writer.Value.Replace(dataPath, JToken.Parse(json), onCompleted);
    }

    /// <summary>Writes several values in one transaction: all of them or none. The keys are complete paths.</summary>
    public static void UpdateAtomically(IReadOnlyDictionary<string, string> values, Action<bool>? onCompleted)
    {
        if (IsReady) Writer.Value.Update(path: "", JObject.FromObject(values), onCompleted);
    }

    public static void UploadFileFirebaseStorage(string filePath, string name, Action<string> onCompleted) =>
        UploadFileFirebaseStorage(File.ReadAllBytes(filePath), name, onCompleted);

    public static void DownloadFromFirebaseStorage(string name, string targetPath)
    {
        try { File.Copy(SharedPictures.GetPath(name), targetPath, true); }
        catch (IOException error) { KeelLog.Log.Exception(error); }
    }
}

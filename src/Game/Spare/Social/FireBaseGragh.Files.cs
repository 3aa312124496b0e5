using Newtonsoft.Json.Linq;

namespace Quillet.Game;

// Other ways to read records and to save shared pictures.
public static partial class FireBaseGragh
{
    /// <summary>Reads a record that consists of a single value. The callback isn't called for other records.</summary>
    public static void GetDataFormFirebaseData(string path, Action<string> onSuccess) => GetJsonFormFirebaseData(path, json =>
    {
        if (json != "" && JToken.Parse(json) is JValue { Value: not null } value) onSuccess($"{value}");
    });

    public static void UploadFileFirebaseStorage(string filePath, string name, Action<string> onCompleted) =>
        UploadFileFirebaseStorage(File.ReadAllBytes(filePath), name, onCompleted);

    public static void DownloadFromFirebaseStorage(string name, string targetPath)
    {
        try { File.Copy(GetPicturePath(name), targetPath, true); }
        catch (IOException error) { KeelLog.Log.Exception(error); }
    }
}

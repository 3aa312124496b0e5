namespace Quillet.Game;

/// <summary>Reads and writes the player's record at the service. The service ignores the user id in a path, and always uses the player's own record.</summary>
public static class SynchroScript
{
    public static void Init() => FireBaseGragh.Init();

    /// <summary>Creates or replaces the record.</summary>
    public static void CreatUser(string userId, string json, string folder, Action<bool>? onCompleted = null) =>
        FireBaseGragh.UploadJsonToFirebaseData($"{folder}/{userId}", json, onCompleted);

    public static void SetValue(string userId, string valueId, string value, string folder, Action<bool>? onCompleted = null) =>
        FireBaseGragh.UploadValueToFirebaseData($"{folder}/{userId}/{valueId}", value, onCompleted);

    /// <summary>Changes several values in a transaction.</summary>
    /// <param name="valuesByPath">The values by their full paths.</param>
    public static void SetValues(IReadOnlyDictionary<string, string> valuesByPath, Action<bool>? onCompleted = null) =>
        FireBaseGragh.UpdateAtomically(valuesByPath, onCompleted);

    /// <param name="onCompleted">Called with whether the record could be read, and its JSON.</param>
    public static void ReadRecord(string userId, Action<bool, string?> onCompleted) =>
        FireBaseGragh.GetJsonFormFirebaseData($"{FireBaseConfig.UserData}/{userId}", json => onCompleted(true, json), (_, _) => onCompleted(false, null));

    /// <summary>Registers a listener for changes of the record.</summary>
    /// <param name="userId">If empty, the listener is registered for the records of all players.</param>
    public static void OnValueChanged(IFireBaseListener listener, string userId) =>
        FireBaseGragh.RegisterListener(listener, userId == "" ? FireBaseConfig.UserData : $"{FireBaseConfig.UserData}/{userId}");

    /// <summary>Registers a listener for changes of a single value of the record.</summary>
    public static void OnSingleValueChanged(IFireBaseListener listener, string userId, string valueId) =>
        FireBaseGragh.RegisterListener(listener, $"{FireBaseConfig.UserData}/{userId}/{valueId}");
}

namespace Quillet.Game;

/// <summary>Reads and writes the player's record at the service. The service ignores the user id in a path, and always uses the player's own record.</summary>
public static class SynchroScript
{
    public static void Init() => FireBaseGragh.Init();

    /// <summary>Creates or replaces the record.</summary>
    public static void CreatUser(string userID, string json, string dataroot, Action<bool>? done = null) =>
        FireBaseGragh.UploadJsonToFirebaseData($"{dataroot}/{userID}", json, done);

    public static void ChangeUserValue(string userID, string ValueID, string value, string dataroot, Action<bool>? done = null) =>
        FireBaseGragh.UploadValueToFirebaseData($"{dataroot}/{userID}/{ValueID}", value, done);

    /// <summary>Changes several values in a transaction.</summary>
    /// <param name="valueDictionary">The values by their full paths.</param>
    public static void ChangeUserValues(IReadOnlyDictionary<string, string> valueDictionary, Action<bool>? done = null) =>
        FireBaseGragh.UpdateAtomically(valueDictionary, done);

    /// <param name="taskAction">Called with whether the record could be read, and its JSON.</param>
    public static void DownLoadString(string userID, Action<bool, string?> taskAction) =>
        FireBaseGragh.GetJsonFormFirebaseData($"{FireBaseConfig.UserData}/{userID}", json => taskAction(true, json), (_, _) => taskAction(false, null));

    /// <summary>Registers a listener for changes of the record.</summary>
    /// <param name="userID">If empty, the listener is registered for the records of all players.</param>
    public static void OnValueChanged(IFireBaseListener listener, string userID) =>
        FireBaseGragh.RegisterListener(listener, userID == "" ? FireBaseConfig.UserData : $"{FireBaseConfig.UserData}/{userID}");

    /// <summary>Registers a listener for changes of a single value of the record.</summary>
    public static void OnValueChanged_child(IFireBaseListener listener, string userID, string valueID) =>
        FireBaseGragh.RegisterListener(listener, $"{FireBaseConfig.UserData}/{userID}/{valueID}");
}

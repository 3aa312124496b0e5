namespace Quillet.Game;

/// <summary>The player's own record at the service. Whichever player a path names, who asks reads and writes their own.</summary>
public static class SynchroScript
{
    public static void Init() => FireBaseGragh.Init();

    /// <summary>Puts it in place of what was there.</summary>
    public static void CreatUser(string userID, string json, string dataroot, Action<bool>? done = null) =>
        FireBaseGragh.UploadJsonToFirebaseData($"{dataroot}/{userID}", json, done);

    public static void ChangeUserValue(string userID, string ValueID, string value, string dataroot, Action<bool>? done = null) =>
        FireBaseGragh.UploadValueToFirebaseData($"{dataroot}/{userID}/{ValueID}", value, done);

    /// <param name="valueDictionary">Under their whole paths. All of them change, or none.</param>
    public static void ChangeUserValues(IReadOnlyDictionary<string, string> valueDictionary, Action<bool>? done = null) =>
        FireBaseGragh.UpdateAtomically(valueDictionary, done);

    /// <param name="taskAction">Gets whether it could be read, and what it is.</param>
    public static void DownLoadString(string userID, Action<bool, string?> taskAction) =>
        FireBaseGragh.GetJsonFormFirebaseData($"{FireBaseConfig.UserData}/{userID}", json => taskAction(true, json), (_, _) => taskAction(false, null));

    /// <param name="userID">Empty for whether there is any record at all.</param>
    public static void OnValueChanged(IFireBaseListener listener, string userID) =>
        FireBaseGragh.RegisterListener(listener, userID == "" ? FireBaseConfig.UserData : $"{FireBaseConfig.UserData}/{userID}");

    /// <summary>The same for one of its values, which may have values of its own.</summary>
    public static void OnValueChanged_child(IFireBaseListener listener, string userID, string valueID) =>
        FireBaseGragh.RegisterListener(listener, $"{FireBaseConfig.UserData}/{userID}/{valueID}");
}

namespace Quillet.Game;

/// <summary>The player's own record at the service.</summary>
public static class SynchroScript
{
    public static void Init() => FireBaseGragh.Init();

    /// <summary>Puts it in place of what was there.</summary>
    public static void CreatUser(string userID, string json, string dataroot) => FireBaseGragh.UploadJsonToFirebaseData($"{dataroot}/{userID}", json, null);

    /// <param name="userID">Empty for whether there is any record at all.</param>
    public static void OnValueChanged(IFireBaseListener listener, string userID) =>
        FireBaseGragh.RegisterListener(listener, userID == "" ? FireBaseConfig.UserData : $"{FireBaseConfig.UserData}/{userID}");
}

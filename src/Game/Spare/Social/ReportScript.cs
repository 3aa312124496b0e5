using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Uploads the player's progress if the service has no records yet.</summary>
public sealed class ReportScript : IFireBaseListener
{
    private static readonly PerStage<bool> HasUploaded = new();

    public static void UploadIfNoRecordsExist() => SynchroScript.OnValueChanged(new ReportScript(), "");

    /// <summary>Uploads the progress, at most once per run of the game.</summary>
    public static void UploadOnce()
    {
        if (HasUploaded.Value) return;
        HasUploaded.Value = true;
        SynchroScript.CreatUser(Data.LevelData.UserId, JsonConvert.SerializeObject(Data.LevelData), FireBaseConfig.UserData);
    }

    public void OnValueChanged(object sender, RecordEvent change)
    {
        if (change.Json == "") UploadOnce();
    }
}

using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Leaves the player's progress at a service that knows nobody's yet.</summary>
public sealed class ReportScript : IFireBaseListener
{
    private static readonly PerStage<bool> addSelf = new();

    public static void UpLoadData() => SynchroScript.OnValueChanged(new ReportScript(), "");

    /// <summary>Once a run.</summary>
    public static void AddSelfDataToFirebase()
    {
        if (addSelf.Value) return;
        addSelf.Value = true;
        SynchroScript.CreatUser(Data.LevelData.UserId, JsonConvert.SerializeObject(Data.LevelData), FireBaseConfig.UserData);
    }

    public void OnValueChanged(object sender, RecordEvent change)
    {
        if (change.Json == "") AddSelfDataToFirebase();
    }
}

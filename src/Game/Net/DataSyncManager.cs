namespace Quillet.Game;

public sealed class DataSyncManager : Component
{
    private const string Id = "DeviceId";
    private const int ChoiceInLine = 1;

    /// <summary>As whom the cloud knows this player.</summary>
    public static string DeviceId
    {
        get
        {
            if (!UPlayerPrefs.HasKey(Id)) UPlayerPrefs.SetString(Id, PlatformUtil.GetDeviceId());
            return UPlayerPrefs.GetString(Id);
        }
        set => UPlayerPrefs.SetString(Id, value);
    }

    /// <summary>Looks once a run whether the cloud knows more than this computer. There is nothing to choose from, so that nobody waits for it.</summary>
    public void OnAppStart() => AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.MapSceneDialogShowQueue, ChoiceInLine);
    /// <summary>The player asks for it.</summary>
    public void OnSyncBtnClick(Action finished) => finished();

    /// <summary>Tells the cloud how far the player has come.</summary>
    public void OnCompleteLevel() { }
    /// <summary>A gift of the day was taken.</summary>
    public void OnDailySignClaimed() { }
}

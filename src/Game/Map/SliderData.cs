namespace Quillet.Game;

/// <summary>Leads through an arrival at the map: the gift of the day comes first, and when that has closed one thing more may speak.</summary>
public sealed class SliderData
{
    /// <summary>The order in which others wait for the arrival's end begins with it.</summary>
    private const int FirstInLine = 0;

    /// <summary>The question was asked from the settings, so nothing waits for its answer.</summary>
    public bool PushDialogFromSetting { get; set; }

    public void HandleMapUi()
    {
        ArrivalPopups.Reset();
        // Then the gift of the day waits for the next arrival.
        if (BackDialog.IsDue && !AppFacade.Instance.GetDataSyncManager.ShouldOfferChoice && ArrivalPopups.TryClaim())
        {
            BackDialog.ShowPopup();
            HandleReward();
        }
        else if (GetDailySignMustShow()) SceneComponents.Find<MapSidebar>()?.ForcetoShowDailySign();
        else HandleReward();
    }

    /// <summary>What speaks may hang on the server's time, so that is asked first.</summary>
    public void HandleReward()
    {
        SceneComponents.Find<MapSlideButton>()?.MapslideGetTime();
        AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.MapSceneDialogShowQueue, FirstInLine);
    }

    /// <summary>Whether the gift of the day waits.</summary>
    public bool GetDailySignMustShow() => DailySignController.IsValid() && DailySignController.IsDailySignMustShow();

    /// <summary>Whether an activity owes something.</summary>
    public bool NeedActivityRewardGiftShow() => Data.CurrentActivityData.ActivityData.activitys.Values.Any(static activity => activity.UnclaimedSteps.Any());

    /// <summary>The gift of the day was taken.</summary>
    public void DailySignGiftClose()
    {
        AppFacade.Instance.PushNotificationManager.OrNull()?.SignFinishedOpenPushDialog();
        HandleReward();
    }

    public void PushDialogClose()
    {
        if (PushDialogFromSetting) PushDialogFromSetting = false;
        else if (Stage.Scenes.Active == SceneNames.Map) HandleReward();
    }
}

namespace Quillet.Game;

/// <summary>
/// Controls what opens by itself when the player comes to the map: either the gift for returning players, or the daily gift and then at most one of
/// the <see cref="ArrivalPopups"/>. After a daily puzzle, <see cref="DailyItem"/> opens the calendar before the daily gift.
/// </summary>
public sealed class SliderData
{
    /// <summary>
    /// The number of a task in the queue <see cref="AsyncTaskManager.MapSceneDialogShowQueue"/>, to which nothing adds tasks at the moment.
    /// <see cref="ShowNextPopup"/> would mark this task as done.
    /// </summary>
    private const int RewardOrder = 0;

    /// <summary>Whether the dialog about notifications was opened from the settings. No popup follows the dialog in that case.</summary>
    public bool PushDialogFromSetting { get; set; }

    /// <summary>Called when the player comes to the map.</summary>
    public void HandleMapUi()
    {
        ArrivalPopups.StartVisit();
        // The dialog for returning players is shown instead of the daily gift, which waits until the next visit to the map.
        if (BackDialog.IsDue && !AppFacade.Instance.GetDataSyncManager.ShouldOfferChoice)
        {
            ArrivalPopups.TryReserve();
            BackDialog.ShowPopup();
            ShowNextPopup();
        }
        else if (GetDailySignMustShow()) SceneComponents.Find<MapSidebar>()?.ForcetoShowDailySign();
        else ShowNextPopup();
    }

    /// <summary>Requests the server's time, which some popups need, and then shows the next popup that is due.</summary>
    public void ShowNextPopup()
    {
        SceneComponents.Find<MapSlideButton>()?.MapslideGetTime();
        AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.MapSceneDialogShowQueue, RewardOrder);
    }

    /// <summary>Whether the player can claim the daily gift.</summary>
    public bool GetDailySignMustShow() => DailySignController.IsValid() && DailySignController.IsDailySignMustShow();

    /// <summary>Whether the player has earned a reward in an activity but hasn't received it yet.</summary>
    public bool NeedActivityRewardGiftShow() =>
        Data.CurrentActivityData.ActivityData.Activities.Values.Any(static activity => activity.UnclaimedSteps.Any());

    /// <summary>Called when the player has claimed the daily gift and its dialog has closed.</summary>
    public void DailySignGiftClose()
    {
        AppFacade.Instance.PushNotificationManager.OrNull()?.SignFinishedOpenPushDialog();
        ShowNextPopup();
    }

    /// <summary>Called when the dialog about notifications has closed.</summary>
    public void PushDialogClose()
    {
        if (PushDialogFromSetting) PushDialogFromSetting = false;
        else if (Stage.Scenes.Active == SceneNames.Map) ShowNextPopup();
    }
}

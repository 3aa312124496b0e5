namespace Quillet.Game;

/// <summary>Leads through an arrival at the map: it begins with the scene, and goes on when the gift of the day or a question about reminders closes.</summary>
public sealed class SliderData
{
    /// <summary>The order in which others wait for the arrival's end begins with it.</summary>
    private const int FirstInLine = 0;

    /// <summary>The question was asked from the settings, so nothing waits for its answer.</summary>
    public bool PushDialogFromSetting { get; set; }

    // Lists of their own are for tests.
    public IReadOnlyList<ArrivalStep> Entrances { get; init; } = Arrival.Entrances;
    public IReadOnlyList<ArrivalStep> Guides { get; init; } = Arrival.Guides;

    private static MapSlideButton? Home => Front.Find<MapSlideButton>();

    public void HandleMapUi()
    {
        if (!Arrival.ShowFirst(Entrances)) HandleReward();
    }

    public void HandleReward()
    {
        if (Arrival.ShowFirst(Guides)) return;
        if (NeedActivityRewardGiftShow()) Home?.ShowMapslideRewardPanel();
        else Home?.MapslideGetTime();
        AppFacade.Instance.GetAsyncTaskManager.OnAsyncTaskDone(AsyncTaskManager.MapSceneDialogShowQueue, FirstInLine);
    }

    /// <summary>Whether the gift of the day waits.</summary>
    public bool GetDailySignMustShow() => DailySignController.IsValid() && DailySignController.IsDailySignMustShow();

    /// <summary>Whether an activity owes something.</summary>
    public bool NeedActivityRewardGiftShow() => Data.CurrentActivityData.ActivityData.activitys.Values.Any(static activity => activity.Owed.Any());

    /// <summary>The gift of the day was taken. The player may be asked about reminders then.</summary>
    public void DailySignGiftClose()
    {
        if (AppFacade.Instance.PushNotificationManager.OrNull()?.SignFinishedOpenPushDialog() != true) HandleReward();
    }

    public void PushDialogClose()
    {
        if (PushDialogFromSetting) PushDialogFromSetting = false;
        else if (Stage.Scenes.Active == SceneNames.Map) HandleReward();
    }
}

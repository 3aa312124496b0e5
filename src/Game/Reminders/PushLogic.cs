namespace Quillet.Game;

/// <summary>Asks about reminders after some of the daily gifts, where the player or the computer doesn't let them through.</summary>
public static class PushLogic
{
    /// <summary>After the first two gifts, and then each week.</summary>
    public static bool ShouldAskAfterGift(int gifts) => gifts is 1 or 2 || (gifts > 2 && gifts % 7 == 0);

    /// <summary>None where reminders come through.</summary>
    public static DialogType? PermissionDialog => LocalNotification.GetNotificationState() switch
    {
        0 => DialogType.PushDisAbleDialog,
        1 when LocalNotification.IsDisabled => DialogType.PushDialog,
        2 => DialogType.PushDialog,
        _ => null,
    };

    /// <summary>The player switched reminders on in the settings.</summary>
    public static void LocalNotificationToggleOpenPush()
    {
        if (LocalNotification.GetNotificationState() == 2) LocalNotification.RequestPushAuthentication();
        else if (LocalNotification.GetNotificationState() == 0)
        {
            Data.sliderData.PushDialogFromSetting = true;
            DialogController.instance?.ShowDialog(DialogType.PushContinueDialog);
            StaticUI.Instance.ShowSetting(false, false);
        }
    }
}

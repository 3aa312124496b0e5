namespace Quillet.Game;

/// <summary>Decides when the player is asked to allow reminders, after a daily gift or in the settings.</summary>
public static class PushLogic
{
    /// <summary>Returns whether the player is asked after so many daily gifts: after the first two, and then after every seventh.</summary>
    public static bool ShouldAskAfterGift(int giftCount) => giftCount is 1 or 2 || (giftCount > 2 && giftCount % 7 == 0);

    /// <summary>The dialog that asks for reminders, depending on why they can't be shown; null if they can.</summary>
    public static DialogType? PermissionDialog => LocalNotification.GetNotificationState() switch
    {
        0 => DialogType.PushDisAbleDialog,
        1 when LocalNotification.IsDisabled => DialogType.PushDialog,
        2 => DialogType.PushDialog,
        _ => null,
    };

    /// <summary>Called when the player switches reminders on in the settings. Requests the system's permission if it is missing.</summary>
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

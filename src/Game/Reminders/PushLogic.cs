namespace Quillet.Game;

/// <summary>Decides whether to ask the player for permission to show reminders, after a daily gift or in the settings.</summary>
public static class PushLogic
{
    /// <summary>Returns whether to ask for the permission after this daily gift: after the first, the second, and every seventh one.</summary>
    /// <param name="giftCount">How many daily gifts the player has taken.</param>
    public static bool ShouldAskAfterGift(int giftCount) => giftCount is 1 or 2 || (giftCount > 2 && giftCount % 7 == 0);

    /// <summary>The dialog that asks the player to allow reminders; null if they are already allowed.</summary>
    public static DialogType? PermissionDialog => LocalNotification.GetNotificationState() switch
    {
        LocalNotification.Blocked => DialogType.PushDisAbleDialog,
        LocalNotification.NotAsked => DialogType.PushDialog,
        LocalNotification.Allowed when LocalNotification.IsDisabled => DialogType.PushDialog,
        _ => null,
    };

    /// <summary>Called when the player switches reminders on in the settings. Requests the system's permission if it is missing.</summary>
    public static void LocalNotificationToggleOpenPush()
    {
        var state = LocalNotification.GetNotificationState();
        if (state == LocalNotification.NotAsked) LocalNotification.RequestPushAuthentication();
        else if (state == LocalNotification.Blocked)
        {
            Data.sliderData.PushDialogFromSetting = true;
            DialogController.Instance?.ShowDialog(DialogType.PushContinueDialog);
            StaticUI.Instance.ShowSetting(false, false);
        }
    }
}

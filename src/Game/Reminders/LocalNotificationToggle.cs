/*
 * Shows the stored reminder setting whenever the toggle becomes active, and turns the player's
 * switch into a stored choice plus cancelled or newly scheduled reminders.
 */
namespace Quillet.Game;

/// <summary>The switch for reminders in the settings.</summary>
public sealed class LocalNotificationToggle : Toggle
{
    /// <summary>
    /// Keeps adding and removing the listener paired when OnActiveChanged repeats a value.
    /// </summary>
    private bool isListening;

    public LocalNotificationToggle() => Changed = OnSwitched;

    private static bool AreRemindersOn => LocalNotification.GetNotificationState() == LocalNotification.Allowed && !LocalNotification.IsDisabled;

    protected override void OnActiveChanged(bool isActive)
    {
        base.OnActiveChanged(isActive);
        if (isActive) SetWithoutNotify(AreRemindersOn);
        if (isActive == isListening) return;
        isListening = isActive;
        if (isActive) EventDispatcher.AddEventListener<bool>(GlobalEvents.NotiToggleChanged, OnToggleChanged);
        else EventDispatcher.RemoveEventListener<bool>(GlobalEvents.NotiToggleChanged, OnToggleChanged);
    }

    private static void OnSwitched(bool isOn)
    {
        // Must come before scheduling, because SendNotification returns early while IsDisabled is
        // true.
        LocalNotification.IsDisabled = !isOn;
        if (!isOn)
        {
            // This also drops the reminder about lives, which SendNotificationAWord below doesn't
            // schedule again.
            LocalNotification.CanvelAllLocalNotification();
            return;
        }
        PushLogic.LocalNotificationToggleOpenPush();
        AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
    }

    /// <summary>Switches the toggle off when the player has declined reminders in a dialog.</summary>
    private void OnToggleChanged(bool isOn)
    {
        if (!isOn) SetWithoutNotify(false);
    }
}

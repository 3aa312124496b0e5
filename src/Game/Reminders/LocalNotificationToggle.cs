namespace Quillet.Game;

/// <summary>The switch for reminders in the settings.</summary>
public sealed class LocalNotificationToggle : Toggle
{
    private bool isListening;

    public LocalNotificationToggle() => Changed = OnSwitched;

    private static bool IsWanted => LocalNotification.GetNotificationState() == 1 && !LocalNotification.IsDisabled;

    protected override void OnActiveChanged(bool isActive)
    {
        base.OnActiveChanged(isActive);
        if (isActive) SetWithoutNotify(IsWanted);
        if (isActive == isListening) return;
        isListening = isActive;
        if (isActive) EventDispatcher.AddEventListener<bool>(GlobalEvents.NotiToggleChanged, OnToggleChanged);
        else EventDispatcher.RemoveEventListener<bool>(GlobalEvents.NotiToggleChanged, OnToggleChanged);
    }

    private static void OnSwitched(bool isOn)
    {
        LocalNotification.IsDisabled = !isOn;
        if (isOn) PushLogic.LocalNotificationToggleOpenPush();
        if (isOn) AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
        else LocalNotification.CanvelAllLocalNotification();
    }

    /// <summary>Switches the toggle off when the player has declined reminders in a dialog.</summary>
    private void OnToggleChanged(bool isOn)
    {
        if (!isOn) SetWithoutNotify(false);
    }
}

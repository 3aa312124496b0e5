namespace Quillet.Game;

/// <summary>Switches the reminders on and off.</summary>
public sealed class LocalNotificationToggle : Toggle
{
    private bool listens;

    public LocalNotificationToggle() => Changed = Store;

    private static bool IsWanted => LocalNotification.GetNotificationState() == 1 && !LocalNotification.IsDisabled;

    protected override void OnActiveChanged(bool alive)
    {
        base.OnActiveChanged(alive);
        if (alive) SetWithoutNotify(IsWanted);
        if (alive == listens) return;
        listens = alive;
        if (alive) EventDispatcher.AddEventListener<bool>(GlobalEvents.NotiToggleChanged, OnToggleChanged);
        else EventDispatcher.RemoveEventListener<bool>(GlobalEvents.NotiToggleChanged, OnToggleChanged);
    }

    private static void Store(bool on)
    {
        LocalNotification.IsDisabled = !on;
        if (on) PushLogic.LocalNotificationToggleOpenPush();
        if (on) AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
        else LocalNotification.CanvelAllLocalNotification();
    }

    /// <summary>The player declined when asked.</summary>
    private void OnToggleChanged(bool on)
    {
        if (!on) SetWithoutNotify(false);
    }
}

namespace Quillet.Game;

/// <summary>Asks the player to allow reminders.</summary>
public sealed class PushDialog(string title, Picture icon, string question) : Dialog
{
    private static PushNotificationManager Manager => AppFacade.Instance.PushNotificationManager;

    protected override Node CreateView() => new Card(title, Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = icon, Size = (130, 130) },
            new Paragraph(question),
            new ButtonRow(
                new Button(Theme.Blue, "No") { Name = "No", Click = ClickClose },
                new Button(Theme.Green, "Yes") { Name = "Yes", Click = Once(OnYesClicked) }),
        ],
    };

    /// <summary>Called when the player clicks "No" or the close button, or presses the back key.</summary>
    public override void CloseButton()
    {
        Manager.NeedReportBQ(opensSystemSettings: false);
        EventDispatcher.TriggerEvent(GlobalEvents.NotiToggleChanged, false);
        Close();
    }

    /// <summary>Allows the map to show its next popup, whatever the player has answered.</summary>
    protected override void OnClosed() => Data.sliderData.PushDialogClose();

    private void OnYesClicked()
    {
        PlayButton();
        var state = LocalNotification.GetNotificationState();
        if (state == LocalNotification.Allowed)
        {
            LocalNotification.IsDisabled = false;
            AppFacade.Instance.GetLocalNotificationManager.SendNotificationAWord();
        }
        else
        {
            Manager.NeedReportBQ(opensSystemSettings: state == LocalNotification.Blocked);
            LocalNotification.RequestPushAuthentication();
        }
        Close();
    }
}

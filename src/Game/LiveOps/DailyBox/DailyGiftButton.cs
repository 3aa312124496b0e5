namespace Quillet.Game;

/// <summary>The button on the map that opens the <see cref="DailyBox"/>. It is only visible while a box is available.</summary>
public sealed class DailyGiftButton : Component
{
    private readonly SideButton button = new("ui/icon-package", "For you") { Name = "DailyBox" };

    public static Node Create()
    {
        var controller = new DailyGiftButton();
        controller.button.Click = controller.Open;
        return controller.button.WithController(controller);
    }

    /// <summary>Opens the daily box and shows the prize.</summary>
    public void Open()
    {
        if (!DailyBox.IsAvailable) return;
        button.Active = false;
        var prize = DailyBox.Open();
        var dialog = prize.Kind.IsHalfPrice ? DialogType.DailyRewardCostLessDialog : DialogType.DailyRewardCoinDialog;
        DialogController.Instance?.ShowDialog(dialog, DialogShow.STACK, new DialogData(prize.Count, null));
    }

    protected override void OnCreate() => button.Active = DailyBox.IsAvailable;
}

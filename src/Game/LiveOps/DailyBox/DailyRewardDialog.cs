/*
 * Introduces the box in a popup but leaves opening it to the map's button. IsDue needs an
 * available box and an unset flag, which ShowPopup sets. Pressing "Open it" subscribes to the
 * dialog's closing, and that handler calls DailyGiftButton.Open, which credits the prize. Closing
 * without pressing leaves the box available.
 */
namespace Quillet.Game;

/// <summary>Introduces the daily box when the player earns the first one.</summary>
public sealed class DailyRewardDialog : Dialog
{
    private const float JumpDuration = 0.35f;

    private readonly Panel box = new("Box") { Picture = "ui/icon-package", Size = (150, 150) };

    public static bool IsDue => DailyBox.IsAvailable && !CPlayerPrefs.GetBool(PrefKeys.DailyBoxShown, false);

    public static void ShowPopup()
    {
        // Stored first, so the introduction counts as shown even if there is no DialogController
        // instance.
        CPlayerPrefs.SetBool(PrefKeys.DailyBoxShown, true);
        DialogController.Instance?.ShowDialog(DialogType.DailyRewardDialog);
    }

    protected override Node CreateView()
    {
        ReportDataManager.DailyGiftPopup();
        var owl = CreateAnimal("ui/icon-owl", appearDelay: 0.3f);
        var fox = CreateAnimal("ui/icon-fox", appearDelay: 0.7f);
        return new Card("Five wins!", Theme.Purple)
        {
            Close = ClickClose,
            Children = [
                new Row { FitWidth = true, FitHeight = true, Spacing = 10, Children = [owl, box, fox] },
                new Paragraph("You have won five levels in one day. This box is for you!"),
                new Button(Theme.Green, "Open it") { Name = "Open", Click = Once(Open) },
            ],
        };
    }

    private static Panel CreateAnimal(Picture picture, float appearDelay)
    {
        var animal = new Panel { Picture = picture, Size = (96, 96), Scale = Vec2.Zero };
        // The owl grows from 0.3 to 0.7 seconds, so the fox starts just as the owl is done.
        animal.ScaleTo(1, 0.4f).Ease(Ease.BackOut).Delay(appearDelay);
        return animal;
    }

    private void Open()
    {
        PlayButton();
        // The box also opens if the player closes the dialog before the animation has ended.
        onDialogClosed += static _ => Stage.World.FindDeep<DailyGiftButton>()?.Open();
        box.ScaleTo(1.25f, JumpDuration).Ease(Ease.BackOut);
        box.PunchRotation(14, JumpDuration, 4);
        // Waits as long as both animations last, then closes, which runs the handler above.
        After(JumpDuration, Close);
    }
}

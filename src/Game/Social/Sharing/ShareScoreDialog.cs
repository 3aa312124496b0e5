/*
 * Builds a card that previews a picture of the player's level and total score, with one button to
 * share it and one to open help.
 */
namespace Quillet.Game;

/// <summary>Lets the player share a picture of their level and total score.</summary>
public sealed class ShareScoreDialog : Dialog
{
    protected override Node CreateView()
    {
        var area = new ShareArea(
            new Caption($"LEVEL {Data.LevelData.CurrentAbsUnlockLevel:N0}", Theme.Title + 12, Theme.Gold) { Y = 34 },
            new ShareScore { Y = -40 });
        // The same area is shown on the card and given to the button. Its picture is captured from
        // its place on the screen.
        return new Card("Your points", Theme.Purple)
        {
            Close = ClickClose, Spacing = 28,
            Children = [
                area, new ButtonFBShare("main", area),
                new Button { Name = "Help", Picture = Theme.Blue.Round, Icon = "ui/question", IconSize = 40, Size = (84, 84), Click = OpenHelp },
            ],
        };
    }

    private static void OpenHelp() =>
        DialogController.Instance?.ShowDialog(DialogType.HowToPlayGoodScoreDialog, DialogShow.STACK, new DialogParams().putExtraInt("imageIndex", 3));
}

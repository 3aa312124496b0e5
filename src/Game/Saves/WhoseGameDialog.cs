namespace Quillet.Game;

/// <summary>Asks a player who signs in with a passphrase whether the saved game on this computer is also theirs.</summary>
/// <param name="onAnswered">Called with true if the saved game belongs to the player. Not called if the player closes the dialog.</param>
public sealed class WhoseGameDialog(Action<bool> onAnswered) : Dialog
{
    protected override Node CreateView()
    {
        var player = Data.FireBaseData;
        var hasName = player.FBUsername != "";
        var name = hasName ? player.FBUsername : "Somebody";
        var level = Data.LevelData.CurrentAbsUnlockLevel;
        return new Card("Whose game is this?", Theme.Blue)
        {
            Close = ClickClose,
            Children = [
                hasName ? new Photo(120) { PictureName = player.FaceBookImageUrl } : new Panel { Picture = "ui/icon-house", Size = (120, 120) },
                new Paragraph($"{name} has played on this computer, up to level {level:N0}. Is that you, too?"),
                new ButtonRow(
                    new Button(Theme.Blue, "No") { Name = "Theirs", Click = Once(() => Answer(false)) },
                    new Button(Theme.Green, "Yes") { Name = "Mine", Click = Once(() => Answer(true)) }),
                new Paragraph("If so, you'll choose which of the two games to keep. If not, this one stays as it is, and the other opens beside it.")
                {
                    TextSize = Theme.Small,
                },
            ],
        };
    }

    private void Answer(bool isMine)
    {
        PlayButton();
        Close();
        onAnswered(isMine);
    }
}

namespace Quillet.Game;

/// <summary>Asks the player whether the game should end. The game uses <see cref="QuitDialog"/> instead.</summary>
public sealed class QuitGameDialog : YesNoDialog
{
    public QuitGameDialog() => YesClicked = Stage.Quit;

    protected override Node CreateView() => new Card("Quit the game?", Theme.Blue)
    {
        Close = ClickClose,
        Children = [new ButtonRow(new Button(Theme.Blue, "Yes") { Click = OnYesClick }, new Button(Theme.Green, "No") { Click = OnNoClick })],
    };
}

namespace Quillet.Game.Blocks;

/// <summary>Asks before the endless game begins anew.</summary>
public sealed class UIBlockRestart : PageBase
{
    protected override Node View() => new Card("A new game?", Theme.Coral)
    {
        Close = ClickClose,
        Children = [new Paragraph("This game ends, and its score counts."), new Answers(new Button(Theme.Blue, "New game") { Name = "Yes", Click = Restart }, new Button(Theme.Green, "Continue") { Name = "No", Click = ClickClose })],
    };

    private void Restart()
    {
        Close();
        (pageParam as GamePage)?.Restart();
    }
}

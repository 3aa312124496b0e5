/*
 * Opening the dialog picks the text for the GamePage in pageParam, and only "Yes" closes it and
 * restarts that page.
 */
namespace Quillet.Game.Blocks;

/// <summary>Asks the player whether to restart the game.</summary>
public sealed class UIBlockRestart : PageBase
{
    private readonly Paragraph text = new("");
    private readonly UITileHeartGame hearts = new();

    protected override Node CreateView() => new Card("A new game?", Theme.Coral)
    {
        Close = ClickClose,
        Children = [text, hearts, new ButtonRow(
            new Button(Theme.Blue, "New game") { Name = "Yes", Click = Restart },
            new Button(Theme.Green, "Continue") { Name = "No", Click = ClickClose })],
    };

    protected override void OnBeginOpen(bool isReturning)
    {
        // Set before the text, because the choice between the two level messages reads it.
        hearts.Active = HeartManager.Instance.IsHeartAtStake;
        // The fixed sentence also appears if pageParam isn't a GamePage.
        text.Text = (pageParam as GamePage)?.LevelRun.LevelConfig is null
            ? "This game ends, and its score counts."
            : LanguageManager.Get(hearts.Active ? 95067 : 95069);
    }

    private void Restart()
    {
        Close();
        (pageParam as GamePage)?.Restart();
    }
}

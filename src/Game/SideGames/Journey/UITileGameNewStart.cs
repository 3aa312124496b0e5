namespace Quillet.Game.SideGames;

/// <summary>A start page without a map. It shows how long the game is still open, and has buttons for the next level and the rules.</summary>
public sealed class UITileGameNewStart : PageBase
{
    private readonly UICountDown countDown = new() { TextSize = Theme.Title, Color = Theme.Ink };

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    protected override Node CreateView() => new Card("This week", Theme.Blue)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = SideGame.Current?.MapButtonPicture, Size = (150, 150) },
            countDown,
            new Button(Theme.Green, "Play") { Name = "Play", Click = Play },
            new Button(Theme.Blue, "Rules") { Name = "Rules", Click = static () => PageManager.Instance?.OpenUI("UITileRules") },
        ],
    };

    protected override void OnBeginOpen(bool isReturning) => countDown.Show(Hub.EndDateTime());

    private void Play()
    {
        if (!isOpen) return;
        Close();
        Hub.EnterLevel();
    }
}

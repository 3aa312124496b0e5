namespace Quillet.Game.SideGames;

/// <summary>Asks before one leaves for the islands.</summary>
public sealed class UITileGameExit : PageBase
{
    protected override Node CreateView() => new Card("Leave?", Theme.Coral)
    {
        Children = [new ButtonRow(
            new Button(Theme.Blue, "Exit") { Name = "Exit", Click = OnClickExitBtn },
            new Button(Theme.Green, "Continue") { Name = "Continue", Click = CloseButton })],
    };

    private static void OnClickExitBtn() => AppFacade.Instance.AdditionalGameManager.OpenGameStartPage(new());
}

/// <summary>Leads back to the islands when all their gifts are open.</summary>
public sealed class UITileGameGuideGiftClear : PageBase
{
    public override void CloseButton()
    {
        if (AppFacade.Instance.AdditionalGameManager is { IsDuringOpenTime: true } hub) hub.OpenGameStartPage(new());
    }

    protected override Node CreateView() => new Card("All gifts are yours!", Theme.Gold)
    {
        Children = [new Panel { Picture = "journey/gift-open", Size = (170, 185) },
            new Button(Theme.Green, "Continue") { Name = "Claim", Click = CloseButton }],
    };
}

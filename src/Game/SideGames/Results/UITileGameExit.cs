namespace Quillet.Game.SideGames;

/// <summary>Asks whether the player wants to leave the level and return to the map.</summary>
public sealed class UITileGameExit : PageBase
{
    protected override Node CreateView()
    {
        var exit = new Button(Theme.Blue, "Exit") { Name = "Exit", Click = OpenMap };
        var stay = new Button(Theme.Green, "Continue") { Name = "Continue", Click = CloseButton };
        return new Card("Leave?", Theme.Coral) { Children = [new ButtonRow(exit, stay)] };
    }

    private static void OpenMap() => AppFacade.Instance.AdditionalGameManager.OpenGameStartPage(new());
}

/// <summary>Tells the player that they have opened all gifts on the map.</summary>
public sealed class UITileGameGuideGiftClear : PageBase
{
    public override void CloseButton()
    {
        if (AppFacade.Instance.AdditionalGameManager is { IsDuringOpenTime: true } hub) hub.OpenGameStartPage(new());
    }

    protected override Node CreateView() => new Card("All gifts are yours!", Theme.Gold)
    {
        Children = [
            new Panel { Picture = "journey/gift-open", Size = (170, 185) },
            new Button(Theme.Green, "Continue") { Name = "Claim", Click = CloseButton },
        ],
    };
}

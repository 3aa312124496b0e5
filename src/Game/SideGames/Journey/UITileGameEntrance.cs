namespace Quillet.Game.SideGames;

/// <summary>A button on the map of the word game. It opens this week's puzzle game, and shows how long the game is still open.</summary>
public sealed class UITileGameEntrance : Component
{
    private readonly SideButton button = new("journey/door-tiles", "") { Name = "Journey" };

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public static Node Create()
    {
        var entrance = new UITileGameEntrance();
        entrance.button.Click = entrance.EnterGame;
        return entrance.button.WithController(entrance);
    }

    /// <summary>Starts a tutorial that shows the player the button for the puzzle games.</summary>
    public static void StartGuide()
    {
        var entrance = SceneComponents.Find<UITileGameEntrance>();
        if (entrance is null) return;
        Hub.JoinActivity();
        Hub.CanGuideClickEntrance = false;
        HalloweenGuid.StartHalloweenGuid(entrance.button, "A journey by air!\nA new game begins every Monday.");
    }

    protected override void OnCreate()
    {
        UpdateButton();
        Node.AddComponent(new CountDown(static () => Hub.SecondsLeft, ShowTime));
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameOpen, UpdateButton);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameClose, HideButton);
    }

    protected override void OnDestroy()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameOpen, UpdateButton);
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameClose, HideButton);
    }

    private void UpdateButton()
    {
        button.Active = Hub.CanJoinActivity;
        var game = SideGame.FindByPlayMode(Hub.PlayMode);
        if (game is not null) button.DiscIcon = game.MapButtonPicture;
    }

    private void HideButton() => button.Active = false;

    private void ShowTime(int secondsLeft)
    {
        var isFinished = Hub.AllLevelFinished || secondsLeft <= 0;
        button.Caption = isFinished ? "Finished" : $"{new CountDownTime(secondsLeft)}";
    }

    private void EnterGame()
    {
        // The player has found this button, so the tutorial about it is no longer needed.
        Hub.CanGuideClickEntrance = false;
        // The puzzle game may have closed since the button appeared.
        if (Hub.IsDuringOpenTime) Hub.EnterScene();
        else DialogController.Instance?.Open(new TimeUpDialog());
    }
}

/// <summary>Tells the player that this week's puzzle game has closed.</summary>
public sealed class TimeUpDialog : Dialog
{
    protected override Node CreateView() => new Card(UITileGameAllLevelFinishParams.TimeIsUp.Title, Theme.Gold)
    {
        Children = [
            new Panel { Picture = "ui/icon-hourglass", Size = (130, 130) },
            new Paragraph(UITileGameAllLevelFinishParams.TimeIsUp.Description.ReplaceLineEndings("\n")),
            new Button(Theme.Green, "OK") { Name = "Close", Click = ClickClose },
        ],
    };
}

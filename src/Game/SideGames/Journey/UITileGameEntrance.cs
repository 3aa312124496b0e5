namespace Quillet.Game.SideGames;

/// <summary>
/// The button on the word map that opens the puzzle game of the week and shows its remaining time. It is visible as long as players can join.
/// </summary>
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

    /// <summary>Starts the tutorial that points at the button on the word map. Players see it only once.</summary>
    public static void StartGuide()
    {
        if (SceneComponents.Find<UITileGameEntrance>() is not { } entrance) return;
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
        if (SideGame.FindByPlayMode(Hub.PlayMode) is { } game) button.DiscIcon = game.MapButtonPicture;
    }

    private void HideButton() => button.Active = false;

    private void ShowTime(int secondsLeft)
    {
        var isFinished = Hub.AllLevelFinished || secondsLeft <= 0;
        button.Caption = isFinished ? "Finished" : $"{new CountDownTime(secondsLeft)}";
    }

    private void EnterGame()
    {
        // A player who has found the button doesn't need the tutorial that points at it.
        Hub.CanGuideClickEntrance = false;
        // The week may have ended while the map was open.
        if (Hub.IsDuringOpenTime) Hub.EnterScene();
        else DialogController.Instance?.Open(new TimeUpDialog());
    }
}

/// <summary>A dialog on the word map that says that the week is over.</summary>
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

namespace Quillet.Game.SideGames;

/// <summary>The door to the puzzle game of the week at the side of the word map, with the time that is left. It is there while the player may join.</summary>
public sealed class UITileGameEntrance : Component
{
    private readonly SideButton door = new("journey/door-tiles", "") { Name = "Journey" };

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public static Node Create()
    {
        var entrance = new UITileGameEntrance();
        entrance.door.Click = entrance.Click;
        return entrance.door.WithController(entrance);
    }

    /// <summary>Shows once where the journey begins.</summary>
    public static void StartGuide()
    {
        if (SceneComponents.Find<UITileGameEntrance>() is not { } entrance) return;
        Hub.JoinActivity();
        Hub.CanGuideClickEntrance = false;
        HalloweenGuid.StartHalloweenGuid(entrance.door, "A journey by air!\nA new game begins every Monday.");
    }

    protected override void OnCreate()
    {
        openEntrance();
        Node.AddComponent(new CountDown(static () => Hub.SecondsLeft, ShowTime));
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameOpen, openEntrance);
        EventDispatcher.AddEventListener(GlobalEvents.E_TileGameClose, closeEntrance);
    }

    protected override void OnDestroy()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameOpen, openEntrance);
        EventDispatcher.RemoveEventListener(GlobalEvents.E_TileGameClose, closeEntrance);
    }

    private void openEntrance()
    {
        door.Active = Hub.CanJoinActivity;
        if (SideGame.FindByPlayMode(Hub.PlayMode) is { } game) door.DiscIcon = game.MapButtonPicture;
    }

    private void closeEntrance() => door.Active = false;

    private void ShowTime(int seconds) => door.Caption = Hub.AllLevelFinished || seconds <= 0 ? "Finished" : $"{new CountDownTime(seconds)}";

    /// <summary>A week can end while one looks at the map.</summary>
    private void Click()
    {
        // Who has found the way needs no guide to it.
        Hub.CanGuideClickEntrance = false;
        if (Hub.IsDuringOpenTime) Hub.EnterScene();
        else DialogController.instance?.Open(new TimeUpDialog());
    }
}

/// <summary>Tells on the word map that a week is over.</summary>
public sealed class TimeUpDialog : Dialog
{
    protected override Node CreateView() => new Card(UITileGameAllLevelFinishParams.TimeIsUp.title, Theme.Gold)
    {
        Children = [
            new Panel { Picture = "ui/icon-hourglass", Size = (130, 130) },
            new Paragraph(UITileGameAllLevelFinishParams.TimeIsUp.description.ReplaceLineEndings("\n")),
            new Button(Theme.Green, "OK") { Name = "Close", Click = ClickClose },
        ],
    };
}

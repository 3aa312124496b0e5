namespace Quillet.Game.Postcards;

/// <summary>
/// The button on the map that opens the postcard event and shows the time left. While it is visible, it replaces the button for the garden levels, which can
/// still be opened from the events panel.
/// </summary>
public sealed class GoldPigEnterBtn : Component
{
    private readonly SideButton button = new(GoldPigEventItem.Icon, "") { Name = "Postcards" };

    private static GoldPigData PostcardEvent => Data.GoldpigData;

    /// <summary>
    /// Whether the button is visible: while the player can win levels of the postcard event, or has a gift box to open. The Halloween event has priority.
    /// </summary>
    public static bool IsOpen
    {
        get
        {
            if (HalloweenEnter.IsOpen) return false;
            var canWinLevels = PostcardEvent is { IsStart: true, EnterGuideShown.Value: true, HasPassedAll: false };
            return canWinLevels || PostcardEvent.UnopenedBoxLevel is not null;
        }
    }

    public static Node Create()
    {
        var controller = new GoldPigEnterBtn();
        controller.button.Click = GoldPigMode.EnterMap;
        return controller.button.WithController(controller);
    }

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.GoldPigStateChanged, UpdateState);
        // This event is raised when the Halloween event begins or ends. The Halloween button is in the same place as this one.
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, UpdateState);
        Node.AddComponent(new CountDown(static () => IsOpen ? PostcardEvent.RemainSeconds : 0, ShowTimeLeft));
        PostcardEvent.RefreshConfig();
        UpdateState();
    }

    private void UpdateState() => button.Active = IsOpen;

    private void ShowTimeLeft(int secondsLeft)
    {
        if (PostcardEvent.IsStart) button.SecondsLeft = secondsLeft;
        else button.Caption = "Gift";
        // If the postcard event has begun or ended while the map was open, updates this button and the button of the gardens.
        if (button.Active != IsOpen) EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
    }
}

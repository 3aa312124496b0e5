namespace Quillet.Game.Postcards;

/// <summary>
/// The button of the postcards at the side of the map, with the time left. While it is shown, it replaces the button of the gardens, which can still
/// be opened from the events panel.
/// </summary>
public sealed class GoldPigEnterBtn : Component
{
    private readonly SideButton button = new(GoldPigEventItem.Icon, "") { Name = "Postcards" };

    private static GoldPigData Journey => Data.GoldpigData;

    /// <summary>
    /// Whether the button is shown: from the introduction of the journey until the player has won all levels, and whenever there is a gift box to open.
    /// The Halloween nights have priority.
    /// </summary>
    public static bool IsOpen
    {
        get
        {
            if (HalloweenEnter.IsOpen) return false;
            return Journey is { IsStart: true, EnterGuideShown.Value: true, HasPassedAll: false } || Journey.UnopenedBoxLevel is not null;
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
        // Raised when the Halloween nights begin or end, which have their button in the same place.
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, UpdateState);
        Node.AddComponent(new CountDown(static () => IsOpen ? Journey.RemainSeconds : 0, ShowTimeLeft));
        Journey.RefreshJourney();
        UpdateState();
    }

    private void UpdateState() => button.Active = IsOpen;

    private void ShowTimeLeft(int secondsLeft)
    {
        if (Journey.IsStart) button.SecondsLeft = secondsLeft;
        else button.Caption = "Gift";
        // The journey has begun or ended while the map is open. The event also updates the button of the gardens.
        if (button.Active != IsOpen) EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
    }
}

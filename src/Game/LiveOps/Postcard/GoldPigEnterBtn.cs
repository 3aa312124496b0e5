namespace Quillet.Game.Postcards;

/// <summary>
/// The journey's door at the side of the map, with the time that is left. It stands in the place of the gardens' door; they have their
/// row on the events panel meanwhile.
/// </summary>
public sealed class GoldPigEnterBtn : Component
{
    private readonly SideButton content = new(GoldPigEventItem.Icon, "") { Name = "Postcards" };

    private static GoldPigData Trip => Data.GoldpigData;

    /// <summary>Once the player has heard of the journey, and until all postcards are there. A box that waits can be had at any time.</summary>
    public static bool IsOpen =>
        (Trip is { IsStart: true, EnterGuideShown.Value: true, HasPassedAll: false } || Trip.UnopenedBoxLevel is not null) && !HalloweenEnter.IsOpen;

    public static Node Create()
    {
        var enter = new GoldPigEnterBtn();
        enter.content.Click = GoldPigMode.EnterMap;
        return enter.content.WithController(enter);
    }

    public void UpdateState() => content.Active = IsOpen;

    protected override void OnStart()
    {
        EventDispatcher.AddEventListener(GlobalEvents.GoldPigStateChanged, UpdateState);
        // The nights of Halloween take its place, and give it back.
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, UpdateState);
        Node.AddComponent(new CountDown(static () => IsOpen ? Trip.RemainSeconds : 0, Count));
        Trip.RefreshJourney();
        UpdateState();
    }

    /// <summary>A journey can begin and end before the player's eyes. The gardens hear of it too.</summary>
    private void Count(int left)
    {
        if (Trip.IsStart) content.SecondsLeft = left;
        else content.Caption = "Gift";
        if (content.Active != IsOpen) EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
    }
}

namespace Quillet.Game.Postcards;

/// <summary>The row of the postcard event on the events panel. If the player can't take part yet, the row shows the required level.</summary>
public sealed class GoldPigEventItem : Component
{
    public Button OpenButton => ((EventRow)Node).OpenButton;

    public static Picture Icon => "ui/icon-postcard";

    private static GoldPigData PostcardEvent => Data.GoldpigData;

    /// <summary>Creates the row, or returns null if there is no postcard event at present.</summary>
    public static Node? CreateRow()
    {
        if (!PostcardEvent.IsRunning) return null;
        var buttonText = PostcardEvent.HasPassedAll ? "View" : "Play";
        var row = new EventRow("Postcards", Theme.Coral, Icon, buttonText, Click) { Name = "PostcardsRow" };
        if (PostcardEvent.IsStart) row.ShowCountdown(static () => PostcardEvent.RemainSeconds);
        else row.Lock(PostcardEvent.Config.StartLevel);
        row.AddComponent(new GoldPigEventItem());
        return row;
    }

    /// <summary>Introduces the postcard event to the player: opens the events panel, which points at the event's row.</summary>
    public static void ShowIntroduction()
    {
        PostcardEvent.EnterGuideShown.Value = true;
        PostcardEvent.ShowEventPanelGuide = true;
        EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
        SceneComponents.Find<MapSidebar>()?.ShowPanelAndBanOthers(MapTab.Events);
    }

    protected override void OnStart()
    {
        if (!PostcardEvent.ShowEventPanelGuide) return;
        PostcardEvent.ShowEventPanelGuide = false;
        HalloweenGuid.StartHalloweenGuid(OpenButton, "A letter has come! A paper plane waits to take you on a journey.", isOnSidebar: true);
    }

    private static void Click()
    {
        if (!PostcardEvent.IsStart) return;
        // A player who has already found the postcard event doesn't need its introduction any more.
        PostcardEvent.EnterGuideShown.Value = true;
        SceneComponents.Find<MapSidebar>()?.HidePanel();
        GoldPigMode.EnterMap();
    }
}

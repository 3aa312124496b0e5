namespace Quillet.Game.Postcards;

/// <summary>The row of the postcards on the events panel. Until the player can take part, it shows which level opens the journey.</summary>
public sealed class GoldPigEventItem : Component
{
    public Button OpenButton => ((EventRow)Node).OpenButton;

    public static Picture Icon => "ui/icon-postcard";

    private static GoldPigData Trip => Data.GoldpigData;

    /// <summary>Returns null if there is no journey at present.</summary>
    public static Node? CreateRow()
    {
        if (!Trip.IsRunning) return null;
        var row = new EventRow("Postcards", Theme.Coral, Icon, Trip.HasPassedAll ? "View" : "Play", Click) { Name = "PostcardsRow" };
        if (Trip.IsStart) row.ShowCountdown(static () => Trip.RemainSeconds);
        else row.Lock(Trip.Config.StartLevel);
        row.AddComponent(new GoldPigEventItem());
        return row;
    }

    /// <summary>Introduces the journey: opens the events panel, which points at the row.</summary>
    public static void StartGuide()
    {
        Trip.EnterGuideShown.Value = true;
        Trip.ShowEventPanelGuide = true;
        EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
        SceneComponents.Find<MapSidebar>()?.ShowPanelAndBanOthers(MapTab.Events);
    }

    protected override void OnStart()
    {
        if (!Trip.ShowEventPanelGuide) return;
        Trip.ShowEventPanelGuide = false;
        HalloweenGuid.StartHalloweenGuid(OpenButton, "A letter has come! A paper plane waits to take you on a journey.", isOnSidebar: true);
    }

    private static void Click()
    {
        if (!Trip.IsStart) return;
        // A player who has found the journey doesn't need the guide to it any more.
        Trip.EnterGuideShown.Value = true;
        SceneComponents.Find<MapSidebar>()?.HidePanel();
        GoldPigMode.EnterMap();
    }
}

namespace Quillet.Game.Postcards;

/// <summary>The journey's row on the events panel: the way in. Who isn't there yet reads from which level it opens.</summary>
public sealed class GoldPigEventItem : Component
{
    /// <summary>Leads to the journey.</summary>
    public Button OpenButton => ((EventRow)Node).OpenButton;

    public static Picture Icon => "ui/icon-postcard";

    private static GoldPigData Trip => Data.GoldpigData;

    /// <summary>None between two journeys.</summary>
    public static Node? CreateRow()
    {
        if (!Trip.IsRunning) return null;
        var row = new EventRow("Postcards", Theme.Coral, Icon, Trip.HasPassedAll ? "View" : "Play", Click) { Name = "PostcardsRow" };
        if (Trip.IsStart) row.ShowCountdown(static () => Trip.RemainSeconds);
        else row.Lock(Trip.Config.StartLevel);
        row.AddComponent(new GoldPigEventItem());
        return row;
    }

    /// <summary>Opens the panel, which points at the row.</summary>
    public static void StartGuide()
    {
        Trip.EnterGuideShown.Value = Trip.ShowEventPanelGuide = true;
        EventDispatcher.TriggerEvent(GlobalEvents.GoldPigStateChanged);
        SceneComponents.Find<MapSidebar>()?.ShowPanelAndBanOthers(MapTab.Events);
    }

    protected override void OnStart()
    {
        if (!Trip.ShowEventPanelGuide) return;
        Trip.ShowEventPanelGuide = false;
        HalloweenGuid.StartHalloweenGuid(OpenButton, "A letter has come! A paper plane waits to take you on a journey.", onPanel: true);
    }

    private static void Click()
    {
        if (!Trip.IsStart) return;
        // Who has found the way needs no guide to it.
        Trip.EnterGuideShown.Value = true;
        SceneComponents.Find<MapSidebar>()?.HidePanel();
        GoldPigMode.EnterMap();
    }
}

using Quillet.Game.SideGames;

namespace Quillet.Bench;

/// <summary>Measures how much memory each screen allocates per frame while the player does nothing.</summary>
internal static class IdleScreens
{
    private const int WarmUpFrames = 900, FrameCount = 300;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // Wait for the first response of the service before going offline. Otherwise the game would repeat its requests during the measurement.
        Stage.Web.IsOffline = false;
        HeadlessGame.PlayUntil(static () => AppFacade.Instance.GetDataSyncManager.LastSyncData is not null, "The service didn't answer");
        Stage.Web.IsOffline = true;
        ExperiencedPlayer.SkipGuides();
        MeasureScenes();
        MeasurePuzzleGames();
        MeasureMapPanels();
    });

    private static void MeasureScenes()
    {
        foreach (var scene in Stage.Scenes.Names.Where(static name => name is not (SceneNames.Init or SceneNames.Tile)).ToList())
        {
            Stage.Scenes.Load(scene);
            MeasureScreen(scene);
        }
    }

    private static void MeasurePuzzleGames()
    {
        foreach (var level in SideGame.All.Select(static game => $"{game.Name}-3"))
        {
            TestLevel.Open(level);
            MeasureScreen(level);
        }
    }

    private static void MeasureMapPanels()
    {
        Stage.Scenes.Load(SceneNames.Map);
        foreach (var tab in MapTab.All)
        {
            // Wait for a dialog that may open by itself, and close it.
            HeadlessGame.PlayFrames(WarmUpFrames);
            DialogController.Instance?.CloseCurrentDialog();
            var sidebar = SceneComponents.Find<MapSidebar>()!;
            sidebar.ShowPanel(tab.Number);
            MeasureScreen(tab.Name);
            sidebar.HidePanel();
        }
    }

    private static void MeasureScreen(string screen)
    {
        HeadlessGame.PlayFrames(WarmUpFrames);
        var (_, bytes) = Measurement.GetAverages(FrameCount, HeadlessGame.PlayFrame);
        Console.WriteLine($"at rest: {screen,-22} {bytes,8:0.0} bytes a frame");
    }
}

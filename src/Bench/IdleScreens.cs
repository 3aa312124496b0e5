using Quillet.Game.SideGames;

namespace Quillet.Bench;

/// <summary>Measures how many bytes each screen allocates per frame without any input.</summary>
internal static class IdleScreens
{
    private const int WarmUpFrames = 900, FrameCount = 300;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // The game repeats its requests until the service has answered once, which would distort the measurement.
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
            // A dialog may open by itself meanwhile.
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

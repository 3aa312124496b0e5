namespace Quillet.Bench;

/// <summary>Measures how many bytes each screen allocates per frame without any input.</summary>
internal static class IdleScreens
{
    private const int WarmUpFrames = 900, Frames = 300;

    public static void Measure() => HeadlessGame.RunNewGame(static () =>
    {
        // The game repeats its requests until the service has answered once, which would distort the measurement.
        Stage.Web.IsOffline = false;
        if (!SpinWait.SpinUntil(() => { HeadlessGame.PlayFrame(); return AppFacade.Instance.GetDataSyncManager.LastSyncData is not null; }, 10_000))
            throw new InvalidOperationException("The service is silent");
        Stage.Web.IsOffline = true;
        ExperiencedPlayer.SkipGuides();
        foreach (var scene in Stage.Scenes.Names.Where(static name => name is not (SceneNames.Init or SceneNames.Tile)).ToList())
        {
            Stage.Scenes.Load(scene);
            Report(scene);
        }
        foreach (var game in Game.SideGames.SideGame.All)
        {
            TestLevel.Open($"{game.Name}-3");
            Report($"{game.Name}-3");
        }
        Stage.Scenes.Load(SceneNames.Map);
        foreach (var tab in MapTab.All)
        {
            for (var i = 0; i < WarmUpFrames; i++) HeadlessGame.PlayFrame();
            DialogController.Instance?.CloseCurrentDialog();
            SceneComponents.Find<MapSidebar>()!.ShowPanel(tab.Number);
            Report(tab.Name);
            SceneComponents.Find<MapSidebar>()!.HidePanel();
        }
    });

    private static void Report(string screen)
    {
        for (var i = 0; i < WarmUpFrames; i++) HeadlessGame.PlayFrame();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++) HeadlessGame.PlayFrame();
        Console.WriteLine($"at rest: {screen,-22} {(GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)Frames,8:0.0} bytes a frame");
    }
}

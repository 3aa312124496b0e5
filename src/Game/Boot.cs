namespace Quillet.Game;

/// <summary>Sets the game going on an open stage.</summary>
public static class Boot
{
    /// <param name="testLevel">For <see cref="TestLevel.Open"/>, or none.</param>
    /// <param name="service">Where the game's service is; in this process if left out.</param>
    /// <param name="testProps">For <see cref="TestProps.Give"/>, or none.</param>
    /// <exception cref="SettingsException">Their file can't be read.</exception>
    public static void Start(string? testLevel = null, string? service = null, IReadOnlyDictionary<int, int>? testProps = null)
    {
        if (!Stage.Headless) Task.Run(BusinessConfigManager.WarmUp);
        Settings.Read();
        ServiceConnection.Open(service);
        Button.AnyClicked = Sound.OnButtonClicked;
        Register(SceneNames.Init, () => InitScene.Build(testLevel));
        Register(SceneNames.Login, LoginScene.Build);
        Register(SceneNames.Tile, TileGameScene.Build);
        foreach (var mode in PlayMode.All)
        {
            Register(mode.Scene, () => PlayScene.Build(mode));
            if (mode is { Map: { } map, MapFactory: { } make }) Register(map, make);
        }
        Stage.Persistent.Add(new Canvas("StartNotice") { Order = 1000, Components = [new StartNotice()] });
        if (testProps is not null) Stage.Persistent.StartCoroutine(TestProps.Give(testProps));
        Stage.Scenes.Load(SceneNames.Init);
    }

    /// <summary>
    /// The mode to which a scene belongs is the current one from here on.
    /// If the scene can't be made, the one before stays, and so does its mode.
    /// </summary>
    private static void Register(string scene, Func<Node> build) => Stage.Scenes.Register(scene, () =>
    {
        if (PlayMode.FindByScene(scene) is not { } mode) return build();
        var before = Data.LevelData.Mode;
        Data.LevelData.Mode = mode;
        try { return build(); }
        catch
        {
            Data.LevelData.Mode = before;
            throw;
        }
    });
}

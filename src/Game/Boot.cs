namespace Quillet.Game;

/// <summary>Starts the game after the engine's <see cref="Stage"/> has been opened.</summary>
public static class Boot
{
    /// <param name="testLevel">A level to open at once; see <see cref="TestLevel.Open"/>.</param>
    /// <param name="service">Address of the game's service. By default the settings decide, and without any address it runs in this process.</param>
    /// <param name="testProps">Props to give the player; see <see cref="TestProps.Give"/>.</param>
    /// <exception cref="SettingsException">The settings file can't be read.</exception>
    public static void Start(string? testLevel = null, string? service = null, IReadOnlyDictionary<int, int>? testProps = null)
    {
        if (!Stage.IsHeadless) Task.Run(SegmentConfigFiles.WarmUp);
        Settings.Read();
        ServiceConnection.Open(service);
        Button.AnyClicked = Sound.OnButtonClicked;
        Register(SceneNames.Init, () => InitScene.Build(testLevel));
        Register(SceneNames.Login, LoginScene.Build);
        Register(SceneNames.Tile, TileGameScene.Build);
        foreach (var mode in PlayMode.All)
        {
            Register(mode.Scene, () => PlayScene.Build(mode));
            if (mode is { Map: { } map, MapFactory: { } createMap }) Register(map, createMap);
        }
        Stage.Persistent.Add(new Canvas("StartNotice") { DrawOrder = 1000, Components = [new StartNotice()] });
        if (testProps is not null) Stage.Persistent.StartCoroutine(TestProps.Give(testProps));
        Stage.Scenes.Load(SceneNames.Init);
    }

    /// <summary>
    /// Registers a scene so that its play mode becomes the current one before it is built. If building fails, the previous scene stays, and the
    /// previous mode is restored.
    /// </summary>
    private static void Register(string scene, Func<Node> build) => Stage.Scenes.Register(scene, () =>
    {
        if (PlayMode.FindByScene(scene) is not { } mode) return build();
        var previousMode = Data.LevelData.Mode;
        Data.LevelData.Mode = mode;
        try { return build(); }
        catch
        {
            Data.LevelData.Mode = previousMode;
            throw;
        }
    });
}

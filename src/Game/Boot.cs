namespace Quillet.Game;

/// <summary>Sets the game going on an open stage.</summary>
public static class Boot
{
    /// <param name="testLevel">For <see cref="TestLevel.Open"/>, or none.</param>
    public static void Start(string? testLevel = null)
    {
        Stage.Scenes.Register(SceneNames.Init, () => InitScene.Build(testLevel));
        Stage.Scenes.Register(SceneNames.Play, PlayScene.Build);
        Stage.Scenes.Register(SceneNames.Map, MapScene.Build);
        Stage.Kept.Add(new Canvas("StartNotice") { Order = 1000, Components = [new StartNotice()] });
        Stage.Scenes.Load(SceneNames.Init);
    }
}

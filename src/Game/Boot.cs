namespace Quillet.Game;

/// <summary>Sets the game going on an open stage.</summary>
public static class Boot
{
    public static void Start()
    {
        Stage.Scenes.Register(SceneNames.Init, InitScene.Build);
        Stage.Scenes.Register(SceneNames.Play, PlayScene.Build);
        Stage.Scenes.Register(SceneNames.Map, MapScene.Build);
        Stage.Kept.Add(new Canvas("StartNotice") { Order = 1000, Components = [new StartNotice()] });
        Stage.Scenes.Load(SceneNames.Init);
    }
}

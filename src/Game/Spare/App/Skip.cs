namespace Quillet.Game;

/// <summary>A scene with this leads on to the game's first scene.</summary>
public sealed class Skip : Component
{
    protected override void OnStart() => Stage.Scenes.Load(SceneNames.Init);
}

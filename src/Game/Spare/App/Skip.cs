namespace Quillet.Game;

/// <summary>Loads the game's first scene at once.</summary>
public sealed class Skip : Component
{
    protected override void OnStart() => Stage.Scenes.Load(SceneNames.Init);
}

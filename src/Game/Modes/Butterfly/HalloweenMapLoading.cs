namespace Quillet.Game;

/// <summary>The curtain that covers the change to another scene, and loads it.</summary>
public sealed class HalloweenMapLoading : Component
{
    public bool Inloading { get; private set; }

    public void PlayLoadingStart(string sceneName) => Stage.Scenes.Load(sceneName);
}

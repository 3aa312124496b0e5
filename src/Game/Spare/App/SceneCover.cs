namespace Quillet.Game;

/// <summary>The base of components that cover the screen until another scene is loaded or has failed to load. Their nodes must outlive scenes.</summary>
public abstract class SceneCover : Component
{
    /// <summary>Called when the scene is loaded, or has failed to load.</summary>
    protected abstract void Uncover();

    protected override void OnEnable()
    {
        Stage.Scenes.Loaded += OnLoaded;
        Stage.Scenes.Failed += OnFailed;
    }

    protected override void OnDisable()
    {
        Stage.Scenes.Loaded -= OnLoaded;
        Stage.Scenes.Failed -= OnFailed;
    }

    private void OnLoaded(string sceneName, bool onTop) => Uncover();
    private void OnFailed(string sceneName) => Uncover();
}

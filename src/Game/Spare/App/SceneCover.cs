namespace Quillet.Game;

/// <summary>Covers the way to another scene until that stands, or can't be made. Its node has to outlive scenes.</summary>
public abstract class SceneCover : Component
{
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

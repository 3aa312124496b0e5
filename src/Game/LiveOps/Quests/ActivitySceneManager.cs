namespace Quillet.Game;

/// <summary>Opens the scenes of activities on top of the one that is there.</summary>
public sealed class ActivitySceneManager : Component
{
    /// <summary>Returns at once. When the scene stands, the caller hears of it first.</summary>
    public void LoadSceneAsync(string sceneName, Action? complete = null) => StartCoroutine(Load(sceneName, complete));

    /// <summary>Does nothing, and calls nobody, when there is no such scene.</summary>
    public void UnloadSceneAsync(string sceneName, Action? complete = null)
    {
        if (Stage.World.Find(sceneName) is not null) StartCoroutine(Unload(sceneName, complete));
    }

    private static IEnumerator<Wait> Load(string sceneName, Action? complete)
    {
        yield return Wait.For(Stage.Scenes.Load(sceneName, onTop: true));
        complete?.Invoke();
        EventDispatcher.TriggerEvent(GlobalEvents.E_EnterActivityScene, sceneName);
    }

    private static IEnumerator<Wait> Unload(string sceneName, Action? complete)
    {
        yield return Wait.Frame;
        Stage.Scenes.Unload(sceneName);
        complete?.Invoke();
        EventDispatcher.TriggerEvent(GlobalEvents.E_LeaveActivityScene, sceneName);
    }
}

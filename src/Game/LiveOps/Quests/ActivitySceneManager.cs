namespace Quillet.Game;

/// <summary>Loads additional scenes on top of the active scene, and unloads them.</summary>
public sealed class ActivitySceneManager : Component
{
    /// <summary>Starts to load a scene, without waiting until it is loaded.</summary>
    /// <param name="onCompleted">Called when the scene is loaded, before all other handlers are notified.</param>
    public void LoadSceneAsync(string sceneName, Action? onCompleted = null) => StartCoroutine(Load(sceneName, onCompleted));

    /// <summary>Unloads a scene in the next frame. Does nothing if the scene isn't loaded; <paramref name="onCompleted"/> isn't called then.</summary>
    public void UnloadSceneAsync(string sceneName, Action? onCompleted = null)
    {
        if (Stage.World.Find(sceneName) is not null) StartCoroutine(Unload(sceneName, onCompleted));
    }

    private static IEnumerator<Wait> Load(string sceneName, Action? onCompleted)
    {
        yield return Wait.For(Stage.Scenes.Load(sceneName, keepOthers: true));
        onCompleted?.Invoke();
        EventDispatcher.TriggerEvent(GlobalEvents.E_EnterActivityScene, sceneName);
    }

    private static IEnumerator<Wait> Unload(string sceneName, Action? onCompleted)
    {
        yield return Wait.Frame;
        Stage.Scenes.Unload(sceneName);
        onCompleted?.Invoke();
        EventDispatcher.TriggerEvent(GlobalEvents.E_LeaveActivityScene, sceneName);
    }
}

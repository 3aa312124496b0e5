namespace Quillet.Game;

/// <summary>Loads the scenes of activities on top of the active scene, and unloads them.</summary>
public sealed class ActivitySceneManager : Component
{
    /// <summary>Starts to load a scene and returns at once.</summary>
    /// <param name="complete">Called when the scene is loaded, before the event for all other listeners.</param>
    public void LoadSceneAsync(string sceneName, Action? complete = null) => StartCoroutine(Load(sceneName, complete));

    /// <summary>Unloads a scene in the next frame. If it isn't loaded, nothing happens, and <paramref name="complete"/> isn't called.</summary>
    public void UnloadSceneAsync(string sceneName, Action? complete = null)
    {
        if (Stage.World.Find(sceneName) is not null) StartCoroutine(Unload(sceneName, complete));
    }

    private static IEnumerator<Wait> Load(string sceneName, Action? complete)
    {
        yield return Wait.For(Stage.Scenes.Load(sceneName, keepOthers: true));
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

namespace Quillet.Game;

public sealed class FaceBookManager : Component
{
    private readonly List<IFBListener> listeners = [];

    public bool IsLoggedIn => false;

    /// <summary>Who wants to know where friends stand. A listener is registered once.</summary>
    public void RegisterListener(IFBListener listener)
    {
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    public void RemoveListener(IFBListener listener) => listeners.Remove(listener);

    /// <summary>Calls back when it is known whether the service can be used.</summary>
    public void Init(Action finished) => Stage.Post(finished);
}

namespace Quillet.Game;

public sealed class FaceBookManager : Component
{
    public bool IsLoggedIn => false;

    /// <summary>Calls back when it is known whether the service can be used.</summary>
    public void Init(Action finished) => Stage.Post(finished);
}

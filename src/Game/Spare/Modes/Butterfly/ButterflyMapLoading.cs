namespace Quillet.Game;

/// <summary>Loads another scene while a butterfly flies away. The component's node must be in front of the loading screen.</summary>
public sealed class ButterflyMapLoading : Component
{
    private const float Size = 150, FlightDuration = 1.4f;

    public void PlayLoadingStart(string sceneName)
    {
        TestButterflyLoading();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(sceneName);
    }

    /// <summary>Lets a butterfly fly from the scene's <see cref="ButterflyLocation"/>, if there is one, beyond the upper edge of the screen.</summary>
    public void TestButterflyLoading()
    {
        if (SceneComponents.Find<ButterflyLocation>() is not { } location) return;
        location.Node.Active = false;
        var butterfly = ButterFly.Create();
        butterfly.SitOn(Node, Size);
        butterfly.Node.WorldPosition = location.Node.WorldPosition;
        butterfly.FlyTo(Node.ToWorld((0, Node.Height / 2 + Size)), FlightDuration, Size).Then(butterfly.Node.Destroy);
    }
}

/// <summary>Marks the node where the butterfly starts.</summary>
public sealed class ButterflyLocation : Component;

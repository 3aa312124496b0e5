namespace Quillet.Game;

/// <summary>Loads another scene while a butterfly flies away. The component's node must be in front of the loading screen.</summary>
public sealed class ButterflyMapLoading : Component
{
    private const float ButterflySize = 150, FlightDuration = 1.4f;

    public void LoadScene(string sceneName)
    {
        ReleaseButterfly();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(sceneName);
    }

    /// <summary>Lets a butterfly fly from the scene's <see cref="ButterflyLocation"/>, if there is one, beyond the upper edge of the screen.</summary>
    private void ReleaseButterfly()
    {
        if (SceneComponents.Find<ButterflyLocation>() is not { } location) return;
        location.Node.Active = false;
        var butterfly = ButterFly.Create();
        butterfly.SitOn(Node, ButterflySize);
        butterfly.Node.WorldPosition = location.Node.WorldPosition;
        butterfly.FlyTo(Node.ToWorld((0, Node.Height / 2 + ButterflySize)), FlightDuration, ButterflySize).Then(butterfly.Node.Destroy);
    }
}

/// <summary>Marks the node where the butterfly starts.</summary>
public sealed class ButterflyLocation : Component;

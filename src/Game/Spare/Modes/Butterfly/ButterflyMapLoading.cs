namespace Quillet.Game;

/// <summary>The way to another scene, with a butterfly that rises from this one and flies over the curtain. Its node has to lie above that.</summary>
public sealed class ButterflyMapLoading : Component
{
    private const float Size = 150, FlightTime = 1.4f;

    public void PlayLoadingStart(string sceneName)
    {
        TestButterflyLoading();
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(sceneName);
    }

    /// <summary>Only where the scene has one that waits.</summary>
    public void TestButterflyLoading()
    {
        if (SceneComponents.Find<ButterflyLocation>() is not { } location) return;
        location.Node.Active = false;
        var butterfly = ButterFly.Create();
        butterfly.SitOn(Node, Size);
        butterfly.Node.WorldPosition = location.Node.WorldPosition;
        butterfly.FlyTo(Node.ToWorld((0, Node.Height / 2 + Size)), FlightTime, Size).Then(butterfly.Node.Destroy);
    }
}

/// <summary>Where it waits.</summary>
public sealed class ButterflyLocation : Component;

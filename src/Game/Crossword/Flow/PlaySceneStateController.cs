namespace Quillet.Game;

/// <summary>Controls the states of the scene in which levels are played, such as the start of a level and the win.</summary>
public sealed class PlaySceneStateController : Component
{
    public required StateManager stateManager { get; init; }

    /// <summary>The controller in the scene that is open.</summary>
    public static PlaySceneStateController winMoveController => SceneComponents.Find<PlaySceneStateController>()!;

    /// <summary>Starts the win of the level that was just completed.</summary>
    public void Win() => stateManager.winMoveOut?.Start();

    /// <summary>Starts the next level after a win, or the first level of the scene.</summary>
    public void ReStart()
    {
        stateManager.winDisapper?.Start();
        AdsOnSaleIconCtrl.UpdateSaleSlogan();
    }

    protected override void OnStart()
    {
        stateManager.Init();
        stateManager.Start();
        ReStart();
    }
}

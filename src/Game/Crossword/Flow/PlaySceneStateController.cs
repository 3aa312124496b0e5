namespace Quillet.Game;

/// <summary>Runs the states of a play scene from level to level.</summary>
public sealed class PlaySceneStateController : Component
{
    public required StateManager stateManager { get; init; }

    /// <summary>The controller of the open play scene.</summary>
    public static PlaySceneStateController winMoveController => SceneComponents.Find<PlaySceneStateController>()!;

    /// <summary>Starts the win of the level that was just completed.</summary>
    public void Win() => stateManager.winMoveOut?.Start();

    /// <summary>Starts the next level after a win, or the scene's first one.</summary>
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

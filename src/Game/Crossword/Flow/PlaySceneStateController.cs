namespace Quillet.Game;

/// <summary>Controls the steps of each level, from its start to the win. Each step is a <see cref="State"/>.</summary>
public sealed class PlaySceneStateController : Component
{
    public required StateManager stateManager { get; init; }

    /// <summary>The controller in the scene that is open.</summary>
    public static PlaySceneStateController winMoveController => SceneComponents.Find<PlaySceneStateController>()!;

    /// <summary>Called when a level is completed. Starts the steps that lead to the win dialog.</summary>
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

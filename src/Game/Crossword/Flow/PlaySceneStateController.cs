namespace Quillet.Game;

/// <summary>Leads a play scene from level to level.</summary>
public sealed class PlaySceneStateController : Component
{
    public required StateManager stateManager { get; init; }

    /// <summary>That of the open scene.</summary>
    public static PlaySceneStateController winMoveController => SceneComponents.Find<PlaySceneStateController>()!;

    /// <summary>The level is complete.</summary>
    public void Win() => stateManager.winMoveOut?.Start();

    /// <summary>On to the next level, or the first one of the scene.</summary>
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

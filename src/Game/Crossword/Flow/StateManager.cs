namespace Quillet.Game;

/// <summary>
/// The states of a play scene, in the order in which they follow each other: once the start; then for each level its start,
/// play, what leaves after the win, the win, and the way on to the next level.
/// </summary>
public sealed class StateManager
{
    public required RefPool refPool { get; init; }

    public InitState? initGame { get; private set; }
    public StartGameState? restartGame { get; private set; }
    public GamePlayState? gamePlayState { get; private set; }
    public MoveOutState? winMoveOut { get; private set; }
    public State? winMoveIn { get; private set; }
    public WinDialogDisapper? winDisapper { get; private set; }

    public void Init()
    {
        CreatData();
        foreach (var state in new State?[] { initGame, restartGame, gamePlayState, winMoveOut, winMoveIn, winDisapper }) state?.Init(this);
    }

    public void Start() => initGame?.Start();

    /// <summary>Each mode has a set of its own. In a scene without one nothing happens.</summary>
    private void CreatData()
    {
        if (Stage.Scenes.Active == SceneNames.Play)
            (initGame, restartGame, gamePlayState, winMoveOut, winMoveIn, winDisapper) = (new(), new(), new(), new(), new WinMoveInState(), new());
    }
}

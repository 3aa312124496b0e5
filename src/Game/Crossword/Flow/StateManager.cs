namespace Quillet.Game;

/// <summary>
/// Holds the states of a play scene. <see cref="initGame"/> runs once; the others follow each other in the order below for every level. The mode
/// creates them, and can leave some out.
/// </summary>
public sealed class StateManager
{
    public required RefPool refPool { get; init; }

    public InitState? initGame { get; set; }
    public StartGameState? restartGame { get; set; }
    public GamePlayState? gamePlayState { get; set; }
    public MoveOutState? winMoveOut { get; set; }
    public State? winMoveIn { get; set; }
    public WinDialogDisapper? winDisapper { get; set; }

    public void Init()
    {
        PlayMode.Current.CreateStates(this);
        foreach (var state in new State?[] { initGame, restartGame, gamePlayState, winMoveOut, winMoveIn, winDisapper }) state?.Init(this);
    }

    public void Start() => initGame?.Start();
}

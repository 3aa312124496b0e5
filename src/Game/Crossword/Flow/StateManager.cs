namespace Quillet.Game;

/// <summary>
/// The states of a play scene, in the order in which they follow each other: once the start; then for each level its start,
/// play, what leaves after the win, the win, and the way on to the next level. The mode names them; what it leaves out doesn't happen.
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

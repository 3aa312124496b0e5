namespace Quillet.Game;

/// <summary>
/// The steps of a level, from its start to the win, in the order below. <see cref="initGame"/> runs only once in each scene; the others run for
/// every level. A mode can leave some out.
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
        foreach (var state in new State?[] { initGame, restartGame, gamePlayState, winMoveOut, winMoveIn, winDisapper })
            state?.Init(this);
    }

    public void Start() => initGame?.Start();
}

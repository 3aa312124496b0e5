namespace Quillet.Game.Bowl;

// Direct access to the state of the level.
public sealed partial class Tile3dController
{
    public void SetGameState(GameState newState) => state = newState;
    public float GetPauseTime() => freezeTimeLeft;
    public void SetPauseTime(float seconds) => freezeTimeLeft = seconds;
}

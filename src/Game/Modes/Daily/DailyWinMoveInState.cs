namespace Quillet.Game;

/// <summary>Shows the win of a daily puzzle. Unlike a classic level, the puzzle doesn't unlock another level.</summary>
public sealed class DailyWinMoveInState : WinMoveInState
{
    public override void Start()
    {
        Logic();
        End();
    }
}

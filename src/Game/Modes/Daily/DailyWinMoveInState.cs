namespace Quillet.Game;

/// <summary>Shows the win of a daily puzzle. Unlike a classic level, it doesn't unlock a next level.</summary>
public sealed class DailyWinMoveInState : WinMoveInState
{
    public override void Start()
    {
        Logic();
        End();
    }
}

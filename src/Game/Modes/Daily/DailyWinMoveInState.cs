namespace Quillet.Game;

/// <summary>Only shows the win: the puzzle of the day moves nobody on in the classic levels, and its result stands.</summary>
public sealed class DailyWinMoveInState : WinMoveInState
{
    public override void Start()
    {
        Logic();
        End();
    }
}

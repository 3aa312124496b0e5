namespace Quillet.Game;

/// <summary>Shows the win in modes that store their own progress. The player's position in the classic levels doesn't change.</summary>
public class ShowWinState : WinMoveInState
{
    public override void StoreWin() => CheckUnlock();
    public override void CheckUnlock() => NewWinDialog.isSubWorldLastLevel = NewWinDialog.isLastLevel = passNewLevel = false;
}

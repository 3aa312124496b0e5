namespace Quillet.Game;

/// <summary>Shows the win in modes that store their own progress. The player's position in the classic levels doesn't change.</summary>
public class ShowWinState : WinMoveInState
{
    protected override void StoreWin() => CheckUnlock();

    /// <summary>Tells the win dialog that no classic level was unlocked.</summary>
    public override void CheckUnlock()
    {
        passNewLevel = false;
        NewWinDialog.isLastLevel = false;
        NewWinDialog.isSubWorldLastLevel = false;
    }
}

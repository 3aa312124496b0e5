namespace Quillet.Game;

/// <summary>Shows the win of a level that isn't on the road, and leaves the road as it is.</summary>
public class ShowWinState : WinMoveInState
{
    public override void SubCacheData() => CheckUnlock();
    public override void CheckUnlock() => NewWinDialog.isSubWorldLastLevel = NewWinDialog.isLastLevel = passNewLevel = false;
}

namespace Quillet.Game.SideGames;

/// <summary>The base of a page on which a level is played. Its way out asks first.</summary>
public abstract class LevelPage : PageBase
{
    public LevelRun LevelRun => (LevelRun)pageParam!;

    public override void CloseButton() => LevelRun.AskToLeave();

    /// <summary>For a level whose board is missing, once the page is open: a word, and back to the islands. It costs nothing.</summary>
    protected void TurnBack()
    {
        HeartManager.Instance.IsAtStake = false;
        Toast.instance?.ShowMessage("This level can't be opened. Please try again later.");
        LevelRun.Leave();
    }
}

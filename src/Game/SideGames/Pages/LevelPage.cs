namespace Quillet.Game.SideGames;

/// <summary>The base of a page on which a level is played. Its way out asks first.</summary>
public abstract class LevelPage : PageBase
{
    public LevelRun LevelRun => (LevelRun)pageParam!;

    public override void CloseButton() => LevelRun.AskToLeave();
}

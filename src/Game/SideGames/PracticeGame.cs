namespace Quillet.Game.SideGames;

/// <summary>Stands in for a game that isn't built yet: a page on which a level can be won, lost, and helped by one prop.</summary>
public sealed class PracticeGame(int playMode, string name, string levelSheet, int prop) : SideGame
{
    public override int PlayMode => playMode;
    public override string Name => name;
    public override string LevelSheet => levelSheet;
    public override bool CanReplay => playMode is 1 or 4;
    public override Picture Door => "ui/icon-puzzle";
    public override int RulesText => 95018;
    public override int StartText => 95027;

    public int Prop => prop;

    public override void Enter(LevelRun run) => PageManager.Instance?.OpenUI("UIPractice", run);
}

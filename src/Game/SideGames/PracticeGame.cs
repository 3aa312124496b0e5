namespace Quillet.Game.SideGames;

/// <summary>Stands in for a game that isn't built yet: a page on which a level can be won, lost, and helped by one prop.</summary>
public sealed class PracticeGame(int playMode, string name, string levelSheet, int prop) : SideGame
{
    public override int PlayMode => playMode;
    public override string Name => name;
    public override string LevelSheet => levelSheet;
    public override bool CanReplay => playMode is 1 or 4;
    public override int RulesText => playMode switch { 1 => 95060, 2 => 95076, 3 => 95087, 4 => 95137, _ => 95018 };
    public override int StartText => playMode switch { 3 => 95088, 4 => 95105, _ => 95027 };
    public override int? EndText => playMode == 4 ? 95106 : null;
    public override string StartPage => playMode switch { 3 => "UITileGameStart_3D", 4 => "UIBlockGameStart", _ => base.StartPage };
    public override string OfferPage => playMode == 3 ? "UITilePropPack_3D" : base.OfferPage;
    public override string EndPage => playMode == 3 ? "UITileGameAllLevelFinish_3D" : base.EndPage;

    public int Prop => prop;

    public override void Enter(LevelRun run) => PageManager.Instance?.OpenUI("UIPractice", run);
}

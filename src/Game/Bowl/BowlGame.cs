namespace Quillet.Game.Bowl;

/// <summary>A bowl full of things: three of a kind are fished out, before the tray is full or the time is up.</summary>
public sealed class BowlGame : SideGame
{
    public override int PlayMode => 3;
    public override string Name => "3d";
    public override string LevelSheet => "TileLevelConfig_3d";
    public override string StartPage => "UITileGameStart_3D";
    public override string OfferPage => "UITilePropPack_3D";
    public override string EndPage => "UITileGameAllLevelFinish_3D";
    public override int RulesText => 95087;
    public override int StartText => 95088;

    public override void Enter(LevelRun run) => PageManager.Instance?.OpenUI(nameof(UITile3DGameLevel), run);
}

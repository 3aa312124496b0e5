namespace Quillet.Game.Bowl;

/// <summary>A bowl full of things: three of a kind are fished out, before the tray is full or the time is up.</summary>
public sealed class BowlGame : SideGame
{
    public override int PlayMode => 3;
    public override string Name => "3d";
    public override string LevelSheet => Const.LocalTileLevel3dConfig;
    public override string StartPage => "UITileGameStart_3D";
    public override string OfferPage => "UITilePropPack_3D";
    public override string EndPage => "UITileGameAllLevelFinish_3D";
    public override int RulesTextId => 95087;
    public override int StartTextId => 95088;

    /// <summary>The first things ever to fall take long, so these fall unseen.</summary>
    public override void WarmUp()
    {
        var (bowl, walls, duck) = (Tile3dResLoader.LoadScene("bowl"), Tile3dResLoader.LoadScene("walls"), Tile3dResLoader.LoadTileItem("duck"));
        var layout = new Tile3dLevelAsset();
        for (var i = 0; i < 30; i++) layout.AddItem(new("duck", new(i % 3 - 1, 1 + i / 9, i / 3 % 3 - 1)));
        Task.Run(() =>
        {
            using var game = new Tile3dController(new BowlPhysics(bowl, walls), _ => duck, new Random());
            game.Init(0, layout.ToLevel(), 1);
            for (var i = 0; i < 60; i++) game.Update(PhysicsWorld.TickDuration);
        });
    }

    public override bool HasBoard(TileLevelConfig_Data row) => Tile3dResLoader.LoadMap(int.Parse(row.Chessboard)) is not null;

    public override void OpenLevelPage(LevelRun run) => PageManager.Instance?.OpenUI(nameof(UITile3DGameLevel), run);
}

using System.Numerics;

namespace Quillet.Game.Bowl;

/// <summary>
/// The bowl game: the player takes things out of a bowl and puts them into a tray, where three equal ones disappear. The level is lost if the tray
/// is full or the time is up. <see cref="Tile3dController"/> contains the rules.
/// </summary>
public sealed class BowlGame : SideGame
{
    public override int PlayMode => SideGameId.Bowl;
    public override string Name => "3d";
    public override string LevelSheet => Const.LocalTileLevel3dConfig;
    public override string StartPage => "UITileGameStart_3D";
    public override string OfferPage => "UITilePropPack_3D";
    public override string EndPage => "UITileGameAllLevelFinish_3D";
    public override int RulesTextId => 95087;
    public override int StartTextId => 95088;

    /// <summary>Simulates a short game in the background. The first steps of the physics are slow, and would otherwise delay the first level.</summary>
    public override void WarmUp()
    {
        const int duckCount = 30, stepCount = 60;
        var bowl = Tile3dResLoader.LoadSceneModel("bowl");
        var walls = Tile3dResLoader.LoadSceneModel("walls");
        var duck = Tile3dResLoader.LoadTileItem("duck");
        var layout = new Tile3dLevelAsset();
        // Fill the bowl with ducks, in layers of nine.
        for (var i = 0; i < duckCount; i++)
        {
            var (column, row, layer) = (i % 3, i / 3 % 3, i / 9);
            layout.AddItem(new("duck", new Vector3(column - 1, 1 + layer, row - 1)));
        }
        Task.Run(() =>
        {
            using var game = new Tile3dController(new BowlPhysics(bowl, walls), _ => duck, new Random());
            game.Init(level: 0, layout.ToLevel(), timeLimit: 1);
            for (var i = 0; i < stepCount; i++) game.Update(PhysicsWorld.TickDuration);
        });
    }

    public override bool HasBoard(TileLevelConfig_Data row) => Tile3dResLoader.LoadMap(int.Parse(row.Chessboard)) is not null;

    public override void OpenLevelPage(LevelRun run) => PageManager.Instance?.OpenUI(nameof(UITile3DGameLevel), run);
}

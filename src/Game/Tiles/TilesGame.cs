namespace Quillet.Game.Tiles;

/// <summary>
/// The tile game: the player collects three equal tiles in a tray. <see cref="TrayBoard"/> contains the rules, and
/// <see cref="TileGameNormalRule"/> controls the page.
/// </summary>
public sealed class TilesGame : TileSideGame
{
    public override int PlayMode => SideGameId.Tiles;
    public override string Name => "tiles";
    public override string LevelSheet => Const.LocalTileLevelConfig;
    public override int RulesTextId => TextId.RulesOfTileGame;
    public override int StartTextId => TextId.StartTileJourney;
    protected override int MatchSize => TrayBoard.MatchSize;

    public override bool HasRandomFaces(TileLevelConfig_Data row) => false;
    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameNormalRule(page);
}

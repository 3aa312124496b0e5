namespace Quillet.Game.Tiles;

/// <summary>
/// The game of pairs: the player removes two equal tiles. The left or the right side of each must be free. <see cref="PairsBoard"/> contains
/// the rules, and <see cref="TileGameMajiangRule"/> controls the page.
/// </summary>
public sealed class PairsGame : TileSideGame
{
    public override int PlayMode => SideGameId.Pairs;
    public override string Name => "majiang";
    public override string LevelSheet => Const.LocalTileLevelFlipConfig;
    public override int RulesTextId => TextId.RulesOfPairs;
    public override int StartTextId => TextId.StartTileJourney;

    /// <summary>The first level never has random tiles, because its tutorial needs the tiles from the board's file.</summary>
    public override bool HasRandomFaces(TileLevelConfig_Data row) => base.HasRandomFaces(row) && row.Id != Hub.BeginLevelId;

    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameMajiangRule(page);
}

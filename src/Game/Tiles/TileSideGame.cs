namespace Quillet.Game.Tiles;

/// <summary>A game with tiles on a board. All share a page, and each has a rule of its own.</summary>
public abstract class TileSideGame : SideGame
{
    public override Music.Type? Music => Game.Music.Type.Tile_Main_Bgm;

    public abstract TileGameRuleBase Rule(UITileGameMain2 page);

    public override bool HasBoard(TileLevelConfig_Data row) => BoardOf(row) is not null;

    public override void Enter(LevelRun run) => PageManager.Instance?.OpenUI(nameof(UITileGameMain2), run);

    public static int BoardNumber(TileLevelConfig_Data row) => int.Parse(row.Chessboard, System.Globalization.CultureInfo.InvariantCulture);
    public static DataAsset? BoardOf(TileLevelConfig_Data row) => AppFacade.Instance.ConfigManager.LoadTileLevelDataByLevel(BoardNumber(row));
}

/// <summary>Threes out of a heap.</summary>
public sealed class TilesGame : TileSideGame
{
    public override int PlayMode => 0;
    public override string Name => "tiles";
    public override string LevelSheet => Const.LocalTileLevelConfig;
    public override int RulesText => 95018;
    public override int StartText => 95027;

    public override TileGameRuleBase Rule(UITileGameMain2 page) => new TileGameNormalRule(page);
}

/// <summary>Turned tiles, against the clock.</summary>
public sealed class MemoryGame : TileSideGame
{
    public override int PlayMode => 1;
    public override string Name => "flip";
    public override string LevelSheet => "TileLevelConfig_Memory";
    public override bool CanReplay => true;
    public override bool RemembersReplays => true;
    public override int RulesText => 95060;
    public override int StartText => 95027;

    public override TileGameRuleBase Rule(UITileGameMain2 page) => new TileGameFlipRule(page);
}

/// <summary>Pairs from the edges of a heap.</summary>
public sealed class PairsGame : TileSideGame
{
    public override int PlayMode => 2;
    public override string Name => "majiang";
    public override string LevelSheet => Const.LocalTileLevelFlipConfig;
    public override int RulesText => 95076;
    public override int StartText => 95027;

    public override TileGameRuleBase Rule(UITileGameMain2 page) => new TileGameMajiangRule(page);
}

namespace Quillet.Game.Tiles;

/// <summary>A game with tiles on a board. All share a page, and each has a rule of its own.</summary>
public abstract class TileSideGame : SideGame
{
    public override Music.Type? Music => Game.Music.Type.Tile_Main_Bgm;

    public abstract TileGameRuleBase CreateRule(UITileGameMain2 page);

    /// <summary>So many equal tiles clear each other.</summary>
    protected virtual int MatchSize => 2;

    /// <summary>Whether chance deals the faces of that level, in place of its board.</summary>
    public virtual bool HasRandomFaces(TileLevelConfig_Data row) => row.IconNumber > 0;

    public override bool HasBoard(TileLevelConfig_Data row) => FindBoard(row) is not null;

    public override void OpenLevelPage(LevelRun run) => PageManager.Instance?.OpenUI(nameof(UITileGameMain2), run);

    public static int GetBoardNumber(TileLevelConfig_Data row) => int.Parse(row.Chessboard, System.Globalization.CultureInfo.InvariantCulture);
    public DataAsset? FindBoard(TileLevelConfig_Data row) =>
        AppFacade.Instance.ConfigManager.LoadTileLevelDataByLevel(GetBoardNumber(row), board => Fault(board, HasRandomFaces(row)));

    /// <summary>Why nobody can win it in this game.</summary>
    private string? Fault(DataAsset board, bool dealsFaces)
    {
        if (board.blocks!.Count % MatchSize != 0) return $"{board.blocks.Count} tiles can't be cleared by {MatchSize}";
        if (dealsFaces) return null;
        return board.Faces.Take(board.blocks.Count).CountBy(static face => face).FirstOrDefault(face => face.Value % MatchSize != 0) is { Value: > 0 } odd
            ? $"face {odd.Key} lies there {odd.Value} times, and {MatchSize} clear each other" : null;
    }
}

/// <summary>Threes out of a heap.</summary>
public sealed class TilesGame : TileSideGame
{
    public override int PlayMode => 0;
    protected override int MatchSize => NormalGame.MatchSize;
    public override bool HasRandomFaces(TileLevelConfig_Data row) => false;
    public override string Name => "tiles";
    public override string LevelSheet => Const.LocalTileLevelConfig;
    public override int RulesTextId => 95018;
    public override int StartTextId => 95027;

    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameNormalRule(page);
}

/// <summary>Turned tiles, against the clock.</summary>
public sealed class MemoryGame : TileSideGame
{
    public override int PlayMode => 1;
    public override string Name => "flip";
    public override string LevelSheet => "TileLevelConfig_Memory";
    public override bool CanReplay => true;
    public override bool KeepsPlayOnCounts => true;
    public override int RulesTextId => 95060;
    public override int StartTextId => 95027;

    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameFlipRule(page);
}

/// <summary>Pairs from the edges of a heap.</summary>
public sealed class PairsGame : TileSideGame
{
    public override int PlayMode => 2;
    /// <summary>The first level keeps its faces: its guide counts on them.</summary>
    public override bool HasRandomFaces(TileLevelConfig_Data row) => base.HasRandomFaces(row) && row.Id != Hub.BeginLevelId;
    public override string Name => "majiang";
    public override string LevelSheet => Const.LocalTileLevelFlipConfig;
    public override int RulesTextId => 95076;
    public override int StartTextId => 95027;

    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameMajiangRule(page);
}

using System.Globalization;

namespace Quillet.Game.Tiles;

/// <summary>The base class of the games in which the player removes tiles from a board. They share the page <see cref="UITileGameMain2"/>.</summary>
public abstract class TileSideGame : SideGame
{
    public override Music.Type? Music => Game.Music.Type.Tile_Main_Bgm;

    public abstract TileGameRuleBase CreateRule(UITileGameMain2 page);

    /// <summary>How many equal tiles the player removes together.</summary>
    protected virtual int MatchSize => 2;

    /// <summary>Returns whether the tiles of a level get random pictures, instead of those in the board's file.</summary>
    public virtual bool HasRandomFaces(TileLevelConfig_Data row) => row.IconNumber > 0;

    public override bool HasBoard(TileLevelConfig_Data row) => FindBoard(row) is not null;

    public override void OpenLevelPage(LevelRun run) => PageManager.Instance?.OpenUI(nameof(UITileGameMain2), run);

    public static int GetBoardNumber(TileLevelConfig_Data row) => int.Parse(row.Chessboard, CultureInfo.InvariantCulture);

    /// <summary>Returns the board of a level, or null if there is none that can be won.</summary>
    public DataAsset? FindBoard(TileLevelConfig_Data row) =>
        AppFacade.Instance.ConfigManager.LoadTileLevelDataByLevel(GetBoardNumber(row), board => FindError(board, HasRandomFaces(row)));

    /// <summary>Returns why the player can't win on this board, or null if they can.</summary>
    private string? FindError(DataAsset board, bool hasRandomFaces)
    {
        var tileCount = board.blocks!.Count;
        if (tileCount % MatchSize != 0) return $"the number of tiles is {tileCount}, which isn't a multiple of {MatchSize}";
        if (hasRandomFaces) return null;
        foreach (var (face, count) in board.Faces.Take(tileCount).CountBy(static face => face))
            if (count % MatchSize != 0) return $"{count} tiles have the face {face}, which isn't a multiple of {MatchSize}";
        return null;
    }
}

/// <summary>The tile game: the player collects three equal tiles in a tray.</summary>
public sealed class TilesGame : TileSideGame
{
    public override int PlayMode => SideGameId.Tiles;
    public override string Name => "tiles";
    public override string LevelSheet => Const.LocalTileLevelConfig;
    public override int RulesTextId => 95018;
    public override int StartTextId => 95027;
    protected override int MatchSize => NormalGame.MatchSize;

    public override bool HasRandomFaces(TileLevelConfig_Data row) => false;
    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameNormalRule(page);
}

/// <summary>The memory game: the player finds pairs of face-down tiles before the time is up.</summary>
public sealed class MemoryGame : TileSideGame
{
    public override int PlayMode => SideGameId.Memory;
    public override string Name => "flip";
    public override string LevelSheet => "TileLevelConfig_Memory";
    public override bool CanReplay => true;
    public override bool KeepsPlayOnCounts => true;
    public override int RulesTextId => 95060;
    public override int StartTextId => 95027;

    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameFlipRule(page);
}

/// <summary>The game of pairs: the player removes two equal tiles. The left or the right side of each must be free.</summary>
public sealed class PairsGame : TileSideGame
{
    public override int PlayMode => SideGameId.Pairs;
    public override string Name => "majiang";
    public override string LevelSheet => Const.LocalTileLevelFlipConfig;
    public override int RulesTextId => 95076;
    public override int StartTextId => 95027;

    /// <summary>The first level never has random tiles, because its tutorial needs the tiles from the board's file.</summary>
    public override bool HasRandomFaces(TileLevelConfig_Data row) => base.HasRandomFaces(row) && row.Id != Hub.BeginLevelId;

    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameMajiangRule(page);
}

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

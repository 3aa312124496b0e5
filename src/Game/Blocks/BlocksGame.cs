namespace Quillet.Game.Blocks;

/// <summary>
/// The block puzzle, one of the puzzle games. The player places pieces on a board of 8×8 cells, and full rows and columns are cleared. There are levels
/// with a target, and an endless game. <see cref="GameManager"/> contains the rules.
/// </summary>
public sealed class BlocksGame : SideGame
{
    public override int PlayMode => 4;
    public override string Name => "blocks";
    public override string LevelSheet => Const.LocalTileLevelBlockConfig;
    public override bool CanReplay => true;

    public override int RulesTextId => 95137;
    public override int StartTextId => 95105;
    public override int? EndTextId => 95106;

    /// <summary>The button for the endless game, which continues where the player left it.</summary>
    public override (Picture, string, Action)? ExtraMode => ("ui/icon-infinity", "Endless", () => Hub.Play(this, new LevelRun(null)));

    public override bool HasBoard(TileLevelConfig_Data row)
    {
        var tables = AppFacade.Instance.ConfigManager.Blocks;
        return tables.FindLevel(int.Parse(row.Chessboard)) is { } level && new GameManager(tables, new Random()).CanPlay(level);
    }

    public override void OpenLevelPage(LevelRun run) => PageManager.Instance?.OpenUI("UIBlockGamePage", run);
}

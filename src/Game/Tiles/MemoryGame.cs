namespace Quillet.Game.Tiles;

/// <summary>
/// The memory game: the player finds pairs of face-down tiles before the time is up. <see cref="MemoryBoard"/> contains the rules, and
/// <see cref="TileGameFlipRule"/> controls the page.
/// </summary>
public sealed class MemoryGame : TileSideGame
{
    public override int PlayMode => SideGameId.Memory;
    public override string Name => "flip";
    public override string LevelSheet => "TileLevelConfig_Memory";
    public override bool CanReplay => true;
    public override bool KeepsPlayOnCounts => true;
    public override int RulesTextId => TextId.RulesOfMemoryGame;
    public override int StartTextId => TextId.StartTileJourney;

    public override TileGameRuleBase CreateRule(UITileGameMain2 page) => new TileGameFlipRule(page);
}

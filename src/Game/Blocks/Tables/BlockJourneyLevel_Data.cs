namespace Quillet.Game.Blocks;

/// <summary>The configuration of a level of the block puzzle: its board and its target.</summary>
public sealed class BlockJourneyLevel_Data : SheetRow
{
    public int ID;

    /// <summary>The number of the board with which the level begins. <see cref="BlockTables.LoadBoard"/> loads it.</summary>
    public int levelID;

    /// <summary>The kind of target that the player must reach. The values are those of <see cref="GameModeType"/>.</summary>
    public int target;

    public int rewardCount;
    public bool offHolder;

    /// <summary>How many pieces the player should rotate at most in a level with fixed pieces. The game doesn't enforce this.</summary>
    public int rotateCount;

    /// <summary>The target that the player must reach, such as "500" for a score. Each subclass of <see cref="GameMode_Journey"/> has its own format.</summary>
    public string targetParams = "";
}

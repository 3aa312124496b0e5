namespace Quillet.Game.Blocks;

/// <summary>The configuration of a level: its initial board and its target.</summary>
public sealed class BlockJourneyLevel_Data : SheetRow
{
    public int ID;

    /// <summary>The number of the board, see <see cref="BlockTables.LoadBoard"/>.</summary>
    public int levelID;

    /// <summary>The kind of target, as a <see cref="GameModeType"/>.</summary>
    public int target;

    public int rewardCount;
    public bool offHolder;

    /// <summary>For levels with fixed pieces: how many of them the player should rotate at most. Further rotations aren't prevented.</summary>
    public int rotateCount;

    /// <summary>The target's parameters, such as "500", "1-3,4-2_1,2" or "24_10-0,5-1". The types for each target describe the format.</summary>
    public string targetParams = "";
}

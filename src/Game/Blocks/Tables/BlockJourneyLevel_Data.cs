namespace Quillet.Game.Blocks;

/// <summary>A level of the journey: the board that it starts with, and what is to be reached.</summary>
public sealed class BlockJourneyLevel_Data : SheetRow
{
    public int ID;
    /// <summary>The board.</summary>
    public int levelID;
    /// <summary>A <see cref="GameModeType"/>.</summary>
    public int target;
    public int rewardCount;
    public bool offHolder;
    /// <summary>How many pieces may be placed turned, where they are fixed.</summary>
    public int rotateCount;
    /// <summary>As the mode of the target reads it: "500", "1-3,4-2_1,2" or "24_10-0,5-1".</summary>
    public string targetParams = "";
}

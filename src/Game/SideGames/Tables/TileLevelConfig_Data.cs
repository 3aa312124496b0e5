namespace Quillet.Game.SideGames;

/// <summary>A row in the level table of one of the puzzle games.</summary>
public sealed class TileLevelConfig_Data : SheetRow
{
    public int Id;
    /// <summary>The reward for winning the level, as pairs of id and count: "10000,20;19002,1;"</summary>
    public string LevelReward = "";
    /// <summary>1 if the level has a gift on the map.</summary>
    public int Checkpoint;
    public string CheckpointReward = "";
    public int HardMark;
    /// <summary>The number of the level's board.</summary>
    public string Chessboard = "";
    public int Scale;
    public int ReplayCoin;
    public int PlayonCoin1, PlayonCoin2, PlayonCoin3, PlayonCoin4;
    public int IconNumber;
    public int ExtraStep;
    public int Time1, Time2, Time3;
    public int ReDealCardNew;
}

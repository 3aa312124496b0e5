using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>A row in the level table of one of the puzzle games.</summary>
public sealed class TileLevelConfig_Data : SheetRow
{
    public int Id;

    /// <summary>The reward for winning the level, as pairs of id and count: "10000,20;19002,1;"</summary>
    public string LevelReward = "";

    /// <summary>1 if the level has a gift on the map.</summary>
    public int Checkpoint;

    /// <summary>The contents of the gift, in the format of <see cref="LevelReward"/>.</summary>
    public string CheckpointReward = "";

    /// <summary>1 if the map marks the level as hard.</summary>
    public int HardMark;

    /// <summary>The number of the level's board.</summary>
    public string Chessboard = "";

    public int Scale;

    /// <summary>The price in coins for replaying the level.</summary>
    public int ReplayCoin;

    /// <summary>The prices in coins for going on after the first, second, third and each further loss.</summary>
    public int PlayonCoin1, PlayonCoin2, PlayonCoin3, PlayonCoin4;

    /// <summary>The number of different faces on the tiles, if they are dealt at random; 0 for the faces of the board.</summary>
    public int IconNumber;

    public int ExtraStep;

    /// <summary>The time limit in seconds. In the memory game, these are the durations of its stages.</summary>
    public int Time1, Time2, Time3;

    /// <summary>1 if random faces of a game of pairs are dealt in waves, see <see cref="Tiles.MajiangGame.DealFaces"/>.</summary>
    public int ReDealCardNew;

    [JsonIgnore]
    public bool HasGift => Checkpoint == 1;

    [JsonIgnore]
    public bool IsMarkedAsHard => HardMark == 1;

    [JsonIgnore]
    public bool DealsFacesInWaves => ReDealCardNew == 1;
}

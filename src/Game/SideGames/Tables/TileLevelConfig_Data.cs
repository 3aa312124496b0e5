using Newtonsoft.Json;

namespace Quillet.Game.SideGames;

/// <summary>A level in the table of a puzzle game.</summary>
public sealed class TileLevelConfig_Data : SheetRow
{
    public int Id;

    /// <summary>The rewards for winning the level: the id and the number of each, such as "10000,20;19002,1;".</summary>
    public string LevelReward = "";

    /// <summary>1 if the player gets a gift for this level, otherwise 0.</summary>
    public int Checkpoint;

    /// <summary>What the gift for this level contains: the id and the number of each prize, such as "10000,20;19002,1;".</summary>
    public string CheckpointReward = "";

    /// <summary>1 if the map marks this level as hard, otherwise 0.</summary>
    public int HardMark;

    /// <summary>The number of the board on which the level is played.</summary>
    public string Chessboard = "";

    public int Scale;

    /// <summary>The price for playing the level again after winning it, in coins.</summary>
    public int ReplayCoin;

    /// <summary>The prices for continuing the level after the first, second, third and any later loss, in coins.</summary>
    public int PlayonCoin1, PlayonCoin2, PlayonCoin3, PlayonCoin4;

    /// <summary>The number of different pictures on the tiles if they are random. 0 if the board's file contains the pictures.</summary>
    public int IconNumber;

    public int ExtraStep;

    /// <summary>
    /// The time limit of the level, in seconds. In the memory game, it is divided into these three parts. Each part belongs to one reward.
    /// </summary>
    public int Time1, Time2, Time3;

    /// <summary>1 if equal tiles should be close together in a game of pairs. See <see cref="Tiles.PairsBoard.DealFaces"/>.</summary>
    public int ReDealCardNew;

    [JsonIgnore]
    public bool HasGift => Checkpoint == 1;

    [JsonIgnore]
    public bool IsMarkedAsHard => HardMark == 1;

    [JsonIgnore]
    public bool DealsFacesInWaves => ReDealCardNew == 1;
}

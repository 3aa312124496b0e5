using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>How far the player has come in the holiday mode today: each day has some turns, of five levels each.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class LocalHalloweenData
{
    public const int TurnLevels = 5;

    [JsonProperty] private int m_turn;
    [JsonProperty] private int m_playedLevel;
    [JsonProperty] private int m_rewardBoxIndex = -1;
    [JsonProperty] private int m_spengCoin;

    /// <summary>From 0 on.</summary>
    public int turn
    {
        get => m_turn;
        set
        {
            m_turn = value;
            Activity.SaveLocalHalloweenData();
        }
    }

    /// <summary>How many levels of the turn are won.</summary>
    public int playedLevel
    {
        get => m_playedLevel;
        set
        {
            m_playedLevel = value;
            Activity.SaveLocalHalloweenData();
        }
    }

    /// <summary>The last box that was opened in the turn; -1 for none.</summary>
    public int rewardBoxIndex
    {
        get => m_rewardBoxIndex;
        set
        {
            m_rewardBoxIndex = value;
            Activity.SaveLocalHalloweenData();
        }
    }

    /// <summary>Coins that were spent in the mode today.</summary>
    public int spengCoin
    {
        get => m_spengCoin;
        set
        {
            m_spengCoin = value;
            Activity.SaveLocalHalloweenData();
        }
    }

    /// <summary>The day's turns.</summary>
    public BAInfo bainfo { get; set; } = new();

    private static BigActivitysData Activity => Data.BigActivitysdata;

    /// <summary>Whether levels are left for today.</summary>
    public bool isCanPlayHalloween() => turn < bainfo.levelGropuIndex.Length - 1 || (turn == bainfo.levelGropuIndex.Length - 1 && playedLevel < TurnLevels);

    /// <summary>Back to the turn's first level.</summary>
    public void resetPlayedLevel()
    {
        if (isCanPlayHalloween()) playedLevel = 0;
    }

    /// <summary>What reports call the level in play: month, day, turn and level, with two digits each.</summary>
    public int GetCurrentBQLevelNum() => int.Parse($"{Activity.Day:MMdd}{turn + 1:D2}{playedLevel + 1:D2}");
}

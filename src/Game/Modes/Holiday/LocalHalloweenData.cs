using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>How far the player has come in the holiday mode today: each day has some turns, of five levels each.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class LocalHalloweenData
{
    public const int LevelsPerTurn = 5;
    /// <summary>The levels after which a box waits.</summary>
    public static readonly int[] BoxLevels = [3, 5];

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
    public bool isCanPlayHalloween() => turn < bainfo.levelGropuIndex.Length - 1 || (turn == bainfo.levelGropuIndex.Length - 1 && playedLevel < LevelsPerTurn);

    /// <summary>Back to the turn's first level.</summary>
    public void resetPlayedLevel()
    {
        if (isCanPlayHalloween()) playedLevel = 0;
    }

    public bool IsLastTurn => turn + 1 >= bainfo.levelGropuIndex.Length;

    /// <summary>The next level, and what lies in a box that is reached with it. A box opens once in a turn, however often its level is won.</summary>
    public void CompleteLevel()
    {
        m_playedLevel++;
        if (Array.IndexOf(BoxLevels, m_playedLevel) is var box && box > m_rewardBoxIndex)
        {
            m_rewardBoxIndex = box;
            Activity.OpenedBoxPrizes = Gifts(box);
            Prize.Give(PropStatisticsData.RewardLocation.halloween_reward, Activity.OpenedBoxPrizes);
        }
        Activity.SaveLocalHalloweenData();
    }

    /// <summary>Who is through with a turn goes on to the next one, if the day has another.</summary>
    public void CheckLevel()
    {
        if (m_playedLevel < LevelsPerTurn || IsLastTurn) return;
        (m_turn, m_playedLevel, m_rewardBoxIndex) = (m_turn + 1, 0, -1);
        Activity.SaveLocalHalloweenData();
    }

    /// <summary>The number of the level to play now, in the library of the nights.</summary>
    public int GetCurrentLevelIndex()
    {
        if (Activity.ForcedLevel is { } asked) return asked;
        var groups = Activity.Config.levelGroup;
        if (bainfo.levelGropuIndex.ElementAtOrDefault(turn) is var group && group < groups.Count)
            return groups[group].ElementAtOrDefault(Math.Min(playedLevel, LevelsPerTurn - 1));
        ReportDataManager.HolidyaLogicCheck("pos6");
        return 0;
    }

    /// <summary>Whoever spent coins in the mode today finds a little more.</summary>
    private Prize[] Gifts(int box)
    {
        var rewards = Activity.Config.rewards;
        var texts = rewards.GetValueOrDefault($"{turn + 1}00{box + 1}") ?? rewards.GetValueOrDefault("1001") ?? [];
        return [.. Prize.Parse(texts.ElementAtOrDefault(spengCoin > 0 && texts.Count > 1 ? 1 : 0))];
    }

    /// <summary>What reports call the level in play: month, day, turn and level, with two digits each.</summary>
    public int GetCurrentBQLevelNum() => int.Parse($"{Activity.Day:MMdd}{turn + 1:D2}{playedLevel + 1:D2}");
}

using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// The player's progress in the current night of the Halloween event. Every night has new levels, in rounds of five. Each change is saved at once, as
/// JSON. <see cref="HalloweenNightStore"/> has the progress of earlier nights.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class LocalHalloweenData
{
    public const int LevelsPerRound = 5;

    /// <summary>A gift box opens after the third and after the fifth win in a round.</summary>
    public static readonly int[] BoxLevels = [3, 5];

    /// <summary>The key under which <see cref="BAData.rewards"/> contains the first gift box of the first round.</summary>
    private const string FirstBoxKey = "1001";

    [JsonProperty("m_turn")] private int round;
    [JsonProperty("m_playedLevel")] private int wonLevelCount;
    [JsonProperty("m_rewardBoxIndex")] private int lastOpenBox = -1;
    [JsonProperty("m_spengCoin")] private int spentCoins;

    /// <summary>The index of the current round. A round has five levels.</summary>
    public int Round { get => round; set => SetAndSave(ref round, value); }

    /// <summary>The number of levels that the player has won in the current round.</summary>
    public int playedLevel { get => wonLevelCount; set => SetAndSave(ref wonLevelCount, value); }

    /// <summary>The index of the last gift box that the player has opened in the current round; -1 if there is none.</summary>
    public int rewardBoxIndex { get => lastOpenBox; set => SetAndSave(ref lastOpenBox, value); }

    /// <summary>The number of coins that the player has spent in the current night of the Halloween event.</summary>
    public int spengCoin { get => spentCoins; set => SetAndSave(ref spentCoins, value); }

    public bool IsLastRound => round + 1 >= Night.levelGropuIndex.Length;

    /// <summary>The configuration of the current night, with the levels of each round.</summary>
    public BAInfo Night { get; set; } = new();

    private static BigActivitysData Activity => Data.BigActivitysdata;

    /// <summary>Returns whether the player can still play new levels in the current night.</summary>
    public bool isCanPlayHalloween()
    {
        var lastRound = Night.levelGropuIndex.Length - 1;
        return round < lastRound || (round == lastRound && wonLevelCount < LevelsPerRound);
    }

    /// <summary>Returns the player to the first level of the round. Does nothing if all of the current night's levels are won.</summary>
    public void resetPlayedLevel()
    {
        if (isCanPlayHalloween()) playedLevel = 0;
    }

    /// <summary>
    /// Counts a win. If it opens a gift box, the player gets the contents at once. After a loss, the player has to win the same levels again, but each box
    /// gives its contents only once.
    /// </summary>
    public void CompleteLevel()
    {
        wonLevelCount++;
        // This is -1 if no gift box opens after this level.
        var box = Array.IndexOf(BoxLevels, wonLevelCount);
        if (box > lastOpenBox)
        {
            lastOpenBox = box;
            Activity.OpenedBoxPrizes = GetBoxPrizes(box);
            Prize.Give(PropStatisticsData.RewardLocation.halloween_reward, Activity.OpenedBoxPrizes);
        }
        Activity.SaveLocalHalloweenData();
    }

    /// <summary>If the player has won all levels of the round, starts the next round. Does nothing in the night's last round.</summary>
    public void CheckLevel()
    {
        if (wonLevelCount < LevelsPerRound || IsLastRound) return;
        round++;
        wonLevelCount = 0;
        lastOpenBox = -1;
        Activity.SaveLocalHalloweenData();
    }

    /// <summary>Returns the index of the player's next level in the level file. It can be higher than that of the last level.</summary>
    public int GetCurrentLevelIndex()
    {
        if (Activity.ForcedLevel is { } forcedLevel) return forcedLevel;
        var groups = Activity.Config.levelGroup;
        if (groups.Count == 0)
        {
            ReportDataManager.HolidyaLogicCheck(place: "pos6");
            return 0;
        }
        var group = Night.levelGropuIndex.ElementAtOrDefault(round);
        if (group >= groups.Count)
        {
            ReportDataManager.AnlyTag("levelGroupIndex");
            group = groups.Count - 1;
        }
        return groups[group].ElementAtOrDefault(Math.Min(wonLevelCount, LevelsPerRound - 1));
    }

    /// <summary>Returns the level's number in reports: month, day, round and level, with two digits each.</summary>
    public int GetCurrentBQLevelNum() => int.Parse($"{Activity.Day:MMdd}{round + 1:D2}{wonLevelCount + 1:D2}");

    /// <summary>Returns the contents of a gift box. Players who have spent coins in the current night get a better version, if there is one.</summary>
    private Prize[] GetBoxPrizes(int box)
    {
        var rewards = Activity.Config.rewards;
        var versions = rewards.GetValueOrDefault($"{round + 1}00{box + 1}") ?? rewards.GetValueOrDefault(FirstBoxKey) ?? [];
        var getsBetterVersion = spentCoins > 0 && versions.Count > 1;
        return [.. Prize.Parse(versions.ElementAtOrDefault(getsBetterVersion ? 1 : 0))];
    }

    private static void SetAndSave(ref int storedValue, int value)
    {
        storedValue = value;
        Activity.SaveLocalHalloweenData();
    }
}

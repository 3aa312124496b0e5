using Newtonsoft.Json.Linq;
using static Quillet.Game.Const;

namespace Quillet.Tools.Quests;

/// <summary>
/// Generates two quests for each of eight hundred days. The first one counts levels or bonus words, the second one points or combos. Each takes
/// about a quarter of an hour, a little more on later days. On every fifth day, a reward includes a hint.
/// </summary>
/// <remarks>
/// Each day, players get the first quests of the table whose ids they haven't had. So a new kind of quest has to take the place and the id of another one
/// on some days. With new ids in the middle, players who are further on would first get all of the new quests in a row.
/// </remarks>
internal static class DailyQuests
{
    private const int Days = 800;

    /// <summary>The number of quests: two for each day.</summary>
    public const int Count = 2 * Days;

    /// <summary>Longer combos need larger boards, so they are only used from a later day on.</summary>
    private static readonly (Combo Combo, int Times, int FromDay)[] Combos =
        [(Combo.Good, 5, 0), (Combo.Great, 4, 0), (Combo.Excellent, 3, 14), (Combo.Amazing, 2, 45), (Combo.Good, 8, 14), (Combo.Great, 6, 45)];

    public static IEnumerable<JObject> All => Enumerable.Range(0, Days).SelectMany(static day => (JObject[])[CreateFirst(day), CreateSecond(day)]);

    private static JObject CreateFirst(int day)
    {
        var id = 2 * day + 1;
        var countsLevels = day % 2 == 0;
        // Goals and rewards rise together, and then start again.
        if (countsLevels)
        {
            var step = day / 2 % 4;
            return QuestsTool.CreateQuest(id, nameof(EventQuestType.LEVEL), "", 3 + step + GetStage(day), FormatReward(day, 10 + step * 5));
        }
        var bonusStep = day / 2 % 3;
        return QuestsTool.CreateQuest(id, nameof(EventQuestType.BOUNS), "", 3 + bonusStep * 2 + GetStage(day), FormatReward(day, 10 + bonusStep * 5));
    }

    private static JObject CreateSecond(int day)
    {
        var id = 2 * day + 2;
        var countsPoints = day % 2 == 0;
        if (countsPoints)
        {
            var step = day / 2 % 5;
            return QuestsTool.CreateQuest(id, nameof(EventQuestType.SCORE), "", 30 + step * 10 + GetStage(day) * 15, FormatReward(day + 2, 10 + step * 5));
        }
        var possibleCombos = Combos.Where(combo => combo.FromDay <= day).ToArray();
        var (combo, times, _) = possibleCombos[day / 2 % possibleCombos.Length];
        return QuestsTool.CreateQuest(id, nameof(EventQuestType.COMBO), $"{combo}", times, FormatReward(day + 2, 15 + (int)combo * 5));
    }

    /// <summary>Returns how far the player has got, from 0 in the first month to 4 from the fifth month on.</summary>
    private static int GetStage(int day) => Math.Min(day / 30, 4);

    /// <summary>
    /// Returns a reward as the table stores it. Larger boards need more hints, so the coins increase from 60 to 140 per cent of the given number, rounded
    /// to a multiple of five.
    /// </summary>
    private static string FormatReward(int day, int coins)
    {
        var roundedCoins = (int)Math.Round(coins * (0.6 + 0.2 * GetStage(day)) / 5) * 5;
        var hasHint = day % 5 == 4;
        return $"0,{roundedCoins}{(hasHint ? "|6,1" : "")}";
    }
}

using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Quests;

/// <summary>
/// Generates two quests for each of four hundred days. The first one counts levels or bonus words, the second one points or combos. Each takes
/// about a quarter of an hour, a little more on later days. On every fifth day, a reward includes a hint.
/// </summary>
internal static class DailyQuests
{
    private const int Days = 400;

    /// <summary>Longer combos need larger boards, so they are only used from a later day on.</summary>
    private static readonly (Combo Combo, int Times, int FromDay)[] Combos =
        [(Combo.Good, 5, 0), (Combo.Great, 4, 0), (Combo.Excellent, 3, 14), (Combo.Amazing, 2, 45), (Combo.Good, 8, 14), (Combo.Great, 6, 45)];

    public static IEnumerable<JObject> All => Enumerable.Range(0, Days).SelectMany(static day => (JObject[])[CreateFirst(day), CreateSecond(day)]);

    private static JObject CreateFirst(int day)
    {
        var stage = GetStage(day);
        return day % 2 == 0
            ? QuestsTool.Quest(2 * day + 1, nameof(Kind.LEVEL), "", 3 + day / 2 % 4 + stage, FormatReward(day, 10 + day / 2 % 4 * 5))
            : QuestsTool.Quest(2 * day + 1, nameof(Kind.BOUNS), "", 3 + day / 2 % 3 * 2 + stage, FormatReward(day, 10 + day / 2 % 3 * 5));
    }

    private static JObject CreateSecond(int day)
    {
        if (day % 2 == 0)
        {
            var aim = 30 + day / 2 % 5 * 10 + GetStage(day) * 15;
            return QuestsTool.Quest(2 * day + 2, nameof(Kind.SCORE), "", aim, FormatReward(day + 2, 10 + day / 2 % 5 * 5));
        }
        var possible = Combos.Where(combo => combo.FromDay <= day).ToArray();
        var (name, times, _) = possible[day / 2 % possible.Length];
        return QuestsTool.Quest(2 * day + 2, nameof(Kind.COMBO), $"{name}", times, FormatReward(day + 2, 15 + (int)name * 5));
    }

    /// <summary>Returns how far the player has got, from 0 in the first month to 4 from the fifth month on.</summary>
    private static int GetStage(int day) => Math.Min(day / 30, 4);

    /// <summary>Larger boards need more hints, so the coins increase from 60 to 140 per cent of the given number.</summary>
    private static string FormatReward(int day, int coins) => $"0,{(int)Math.Round(coins * (0.6 + 0.2 * GetStage(day)) / 5) * 5}{(day % 5 == 4 ? "|6,1" : "")}";
}

using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Quests;

/// <summary>
/// Two quests for each of four hundred days: levels or bonus words first, then points or a combo. They ask for what a quarter
/// of an hour of play brings, a little more as the player gets on, and every fifth day pays with a hint too.
/// </summary>
internal static class DailyQuests
{
    private const int Days = 400;

    /// <summary>Longer combos need larger boards, so they come later.</summary>
    private static readonly (Combo Combo, int Times, int FromDay)[] Combos =
        [(Combo.Good, 5, 0), (Combo.Great, 4, 0), (Combo.Excellent, 3, 14), (Combo.Amazing, 2, 45), (Combo.Good, 8, 14), (Combo.Great, 6, 45)];

    public static IEnumerable<JObject> All => Enumerable.Range(0, Days).SelectMany(static day => (JObject[])[First(day), Second(day)]);

    private static JObject First(int day)
    {
        var more = Growth(day);
        return day % 2 == 0
            ? QuestsTool.Quest(2 * day + 1, nameof(Kind.LEVEL), "", 3 + day / 2 % 4 + more, Reward(day, 10 + day / 2 % 4 * 5))
            : QuestsTool.Quest(2 * day + 1, nameof(Kind.BOUNS), "", 3 + day / 2 % 3 * 2 + more, Reward(day, 10 + day / 2 % 3 * 5));
    }

    private static JObject Second(int day)
    {
        if (day % 2 == 0)
        {
            var aim = 30 + day / 2 % 5 * 10 + Growth(day) * 15;
            return QuestsTool.Quest(2 * day + 2, nameof(Kind.SCORE), "", aim, Reward(day + 2, 10 + day / 2 % 5 * 5));
        }
        var possible = Combos.Where(combo => combo.FromDay <= day).ToArray();
        var (name, times, _) = possible[day / 2 % possible.Length];
        return QuestsTool.Quest(2 * day + 2, nameof(Kind.COMBO), $"{name}", times, Reward(day + 2, 15 + (int)name * 5));
    }

    /// <summary>0 in the first days, 4 in the end.</summary>
    private static int Growth(int day) => Math.Min(day / 30, 4);

    /// <summary>Larger boards need more help, so the coins grow too: from three fifths of these numbers to seven.</summary>
    private static string Reward(int day, int coins) => $"0,{(int)Math.Round(coins * (0.6 + 0.2 * Growth(day)) / 5) * 5}{(day % 5 == 4 ? "|6,1" : "")}";
}

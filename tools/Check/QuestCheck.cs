/*
 * Reads three tables of quests, for chains, days and events, and applies to each the rules of its
 * kind. All three then pass every quest to FindQuestErrors, which checks its type, goal, picture,
 * texts and rewards, and they add to its messages which quest is meant. Quests stay raw JSON
 * objects, and the small getters at the end are the place where their fields are turned into
 * numbers and enum values. GetGoalName decides which quests count the same thing, which the checks
 * for repeated chains and repeated daily quests rely on.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Tools.Quests;
using static Quillet.Game.Const;

namespace Quillet.Tools.Check;

/// <summary>Checks the quests: unique ids, valid rewards, texts and pictures, goals that can be reached, and harder goals along each chain.</summary>
internal sealed class QuestCheck : ContentCheck
{
    /// <summary>
    /// The duration is limited to 4320 minutes, which is three days. The length of a queue is its
    /// number of quest ids.
    /// </summary>
    private const int MaxEventMinutes = 72 * 60, MinQueueLength = 4;

    /// <summary>New games start with these event quests, without asking a server.</summary>
    private static readonly string[] FirstEvents = ["123", "124", "125"];

    public override IEnumerable<string> FindErrors(string root) =>
    [
        .. FindChainErrors(Read<JObject[][]>(root, "Quests"), root),
        .. FindDailyErrors(Read<JObject[]>(root, "DailyQuestEasy"), root),
        .. FindEventErrors(Read<Dictionary<string, JObject>>(root, "EventEasy"), root),
    ];

    public override IEnumerable<string> GetSummary(string root) =>
    [
        .. Read<JObject[][]>(root, "Quests").Select(static chain => $"{GetGoalName(chain[0]),-22} {string.Join(' ', chain.Select(GetGoal))}"),
        $"{Read<JObject[]>(root, "DailyQuestEasy").Length} daily quests, {Read<JObject[]>(root, "DailyQuestEasy").Sum(CountCoins)} coins in all",
        $"{Read<Dictionary<string, JObject>>(root, "EventEasy").Count} event quests",
    ];

    private static IEnumerable<string> FindChainErrors(JObject[][] chains, string root)
    {
        // The first quest gives a chain its name, so a chain must not be empty. Combo chains are
        // named after their combo, so several of them may exist side by side.
        foreach (var repeated in chains.CountBy(static chain => GetGoalName(chain[0])).Where(static chain => chain.Value > 1))
            yield return $"{repeated.Key} has two chains";
        var levels = TableCheck.CountLevels(root);
        foreach (var chain in chains)
        {
            var name = GetGoalName(chain[0]);
            if (chain.Any(quest => GetGoalName(quest) != name)) yield return $"the chain {name} changes what it counts";
            foreach (var (quest, next) in chain.Zip(chain.Skip(1)))
            {
                // Ids and goals have to rise strictly within the chain, so an equal value is
                // reported as well.
                if (GetId(next) <= GetId(quest)) yield return $"the chain {name}: the id {GetId(next)} follows {GetId(quest)}";
                if (GetGoal(next) <= GetGoal(quest)) yield return $"the chain {name}: {GetGoal(next)} follows {GetGoal(quest)}";
            }
            // Only the last goal is compared, since goals have to rise and the last is then the
            // highest.
            if (name == $"{EventQuestType.LEVEL}" && GetGoal(chain[^1]) > levels) yield return $"there are only {levels} levels to win";
            foreach (var error in chain.SelectMany(quest => FindQuestErrors(quest, root))) yield return $"the chain {name}: {error}";
        }
    }

    private static IEnumerable<string> FindDailyErrors(JObject[] quests, string root)
    {
        if (quests.Length != DailyQuests.Count) yield return $"there are {quests.Length} daily quests instead of {DailyQuests.Count}";
        foreach (var repeated in quests.CountBy(GetId).Where(static id => id.Value > 1)) yield return $"two daily quests have the id {repeated.Key}";
        // Two neighbouring quests make up a day: the first and second belong to day 1, the third
        // and fourth to day 2. They count as the same when they have the same goal name, even if
        // the amounts differ. With an odd number of quests the last day has only one, which is
        // compared with itself and reported.
        foreach (var (day, quest) in quests.Chunk(2).Index())
            if (GetGoalName(quest[0]) == GetGoalName(quest[^1])) yield return $"day {day + 1} brings the same quest twice";
        foreach (var quest in quests)
            foreach (var error in FindQuestErrors(quest, root)) yield return $"the daily quest {GetId(quest)}: {error}";
    }

    private static IEnumerable<string> FindEventErrors(Dictionary<string, JObject> quests, string root)
    {
        foreach (var missing in FirstEvents.Except(quests.Keys)) yield return $"the event quest {missing} is missing";
        // The queues are one text, with "|" between queues and commas between ids:
        // "123,124|125,126" is two queues of two quests.
        var queues = $"{JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "AdsConfig.json")))["data"]!["ItemQueue"]}".Split('|');
        // Except drops duplicates, so a missing quest that is in several queues is reported once.
        foreach (var missing in queues.SelectMany(static queue => queue.Split(',')).Except(quests.Keys))
            yield return $"the event quest {missing} is queued, but missing";
        if (queues.Any(static queue => queue.Split(',').Length < MinQueueLength)) yield return $"a queue has fewer than {MinQueueLength} event quests";
        foreach (var (id, quest) in quests)
        {
            // The table's key and the id inside the quest are two copies of the same value and
            // have to agree.
            if ($"{quest["itemID"]}" != id) yield return $"the event quest {id} calls itself {quest["itemID"]}";
            if (GetKind(quest) is not (EventQuestType.LEVEL or EventQuestType.BOUNS)) yield return $"the event quest {id} has a type that events don't support";
            // A missing duration doesn't match the pattern either, so it is reported like one of 0
            // or one above the limit.
            if (quest["CD"]?.Value<int>() is not (> 0 and <= MaxEventMinutes)) yield return $"the event quest {id} has an invalid duration";
            // A missing text turns into an empty string here, so both cases are caught.
            if ($"{quest["ButtonText"]}" == "") yield return $"the button of the event quest {id} has no text";
            foreach (var error in FindQuestErrors(quest, root)) yield return $"the event quest {id}: {error}";
        }
    }

    private static IEnumerable<string> FindQuestErrors(JObject quest, string root)
    {
        // The getter casts any number to the enum without a test, so an unknown type is only
        // noticed here.
        if (!Enum.IsDefined(GetKind(quest))) yield return $"its type {quest["itemType"]} is unknown";
        // The texts of quests are written for the plural.
        if (GetGoal(quest) < 2) yield return $"{GetGoal(quest)} is too small a goal";
        // Combo quests have a picture for each combo, the others one for each type; the enum
        // member's name is the file name.
        var picture = GetKind(quest) == EventQuestType.COMBO ? $"{GetCombo(quest)}" : $"{GetKind(quest)}";
        if (!File.Exists(Path.Combine(root, "content", "Activitys", picture + ".png"))) yield return $"the picture {picture} is missing";
        var texts = File.ReadAllText(Path.Combine(root, "content", "config", "EN_Google Sheets.json"));
        // Each combo has its own text.
        var comboNumber = GetKind(quest) == EventQuestType.COMBO ? $"{(int)GetCombo(quest) + 1}" : "";
        // The key is searched in the raw text of the file together with its quotes, so that
        // Quest_Cb_Des1 isn't found inside Quest_Cb_Des10. The combo's number is its enum value
        // plus one, and it comes after the kind of text.
        foreach (var kind in new[] { "Des", "FinishItemNotice" })
            if (!texts.Contains($"\"{GetTextPrefix(quest)}_{kind}{comboNumber}\"")) yield return $"{GetTextPrefix(quest)}_{kind} has no text";
        // A quest without a reward gives one empty entry, which is no reward, so at least one
        // valid reward is required.
        foreach (var reward in $"{quest["reward"]}".Split('|'))
            if (!IsReward(reward)) yield return $"\"{reward}\" is no reward";
    }

    /// <summary>Whether a text is a reward: "id,count".</summary>
    private static bool IsReward(string text) =>
        text.Split(',') is ["0" or "1" or "2" or "3" or "5" or "6" or "7", var count]
        && int.TryParse(count, CultureInfo.InvariantCulture, out var number) && number > 0;

    /// <summary>
    /// Rewards with the id 0 are coins, and the slice skips "0,". For "0,50|2,1" the result is 50.
    /// </summary>
    private static int CountCoins(JObject quest) =>
        $"{quest["reward"]}".Split('|').Where(static reward => reward.StartsWith("0,"))
            .Sum(static reward => int.Parse(reward[2..], CultureInfo.InvariantCulture));

    /// <summary>
    /// Names what a quest counts. Two quests for different combos get different names, while quests
    /// of any other type share the name of that type.
    /// </summary>
    private static string GetGoalName(JObject quest) =>
        GetKind(quest) == EventQuestType.COMBO ? $"{EventQuestType.COMBO} {GetCombo(quest)}" : $"{GetKind(quest)}";

    private static string GetTextPrefix(JObject quest) => GetKind(quest) switch
    {
        EventQuestType.LEVEL => "Quest_Lv",
        EventQuestType.COMBO => "Quest_Cb",
        EventQuestType.SCORE => "Quest_Flo",
        EventQuestType.BOUNS => "Quest_Bonus",
        var other => $"Quest_{other}",
    };

    /// <summary>
    /// A missing type is read as 0, the same as a type that is written as 0.
    /// </summary>
    private static EventQuestType GetKind(JObject quest) => (EventQuestType)(quest["itemType"]?.Value<int>() ?? 0);
    private static Combo GetCombo(JObject quest) => (Combo)(quest["ComboName"]?.Value<int>() ?? 0);
    /// <summary>
    /// Going through text accepts an id that is written as a number or as a string. A missing id
    /// throws.
    /// </summary>
    private static int GetId(JObject quest) => int.Parse($"{quest["itemID"]}", CultureInfo.InvariantCulture);
    /// <summary>
    /// A missing goal becomes 0, which FindQuestErrors reports as too small.
    /// </summary>
    private static int GetGoal(JObject quest) => quest["totalSubTaskCount"]?.Value<int>() ?? 0;

    private static T Read<T>(string root, string table) =>
        JsonConvert.DeserializeObject<T>(File.ReadAllText(Path.Combine(root, "content", "config", table + ".json")))!;
}

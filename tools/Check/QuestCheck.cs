using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillet.Tools.Quests;

namespace Quillet.Tools.Check;

/// <summary>Every quest can be read, reached and paid, asks for more than the one before it, and has an id of its own.</summary>
internal sealed class QuestCheck : ContentCheck
{
    private const int Daily = 800, LongestEvent = 72 * 60, QueueLength = 4;

    /// <summary>The game begins with these, whatever a server says.</summary>
    private static readonly string[] FirstEvents = ["123", "124", "125"];

    public override IEnumerable<string> FindErrors(string root) =>
    [
        .. OfChains(Read<JObject[][]>(root, "Quests"), root),
        .. OfDaily(Read<JObject[]>(root, "DailyQuestEasy"), root),
        .. OfEvents(Read<Dictionary<string, JObject>>(root, "EventEasy"), root),
    ];

    public override IEnumerable<string> GetSummary(string root) =>
    [
        .. Read<JObject[][]>(root, "Quests").Select(static chain => $"{What(chain[0]),-22} {string.Join(' ', chain.Select(Aim))}"),
        $"{Read<JObject[]>(root, "DailyQuestEasy").Length} daily quests, {Read<JObject[]>(root, "DailyQuestEasy").Sum(Coins)} coins in all",
        $"{Read<Dictionary<string, JObject>>(root, "EventEasy").Count} event quests",
    ];

    private static IEnumerable<string> OfChains(JObject[][] chains, string root)
    {
        foreach (var twice in chains.CountBy(static chain => What(chain[0])).Where(static chain => chain.Value > 1)) yield return $"{twice.Key} has two chains";
        var levels = TableCheck.LevelsOfMap(root);
        foreach (var chain in chains)
        {
            var name = What(chain[0]);
            if (chain.Any(quest => What(quest) != name)) yield return $"the chain {name} changes what it counts";
            foreach (var (quest, next) in chain.Zip(chain.Skip(1)))
            {
                if (Id(next) <= Id(quest)) yield return $"the chain {name}: the id {Id(next)} follows {Id(quest)}";
                if (Aim(next) <= Aim(quest)) yield return $"the chain {name}: {Aim(next)} follows {Aim(quest)}";
            }
            if (name == $"{Kind.LEVEL}" && Aim(chain[^1]) > levels) yield return $"there are only {levels} levels to win";
            foreach (var fault in chain.SelectMany(quest => Faults(quest, root))) yield return $"the chain {name}: {fault}";
        }
    }

    private static IEnumerable<string> OfDaily(JObject[] quests, string root)
    {
        if (quests.Length != Daily) yield return $"there are {quests.Length} daily quests instead of {Daily}";
        foreach (var twice in quests.CountBy(Id).Where(static id => id.Value > 1)) yield return $"two daily quests have the id {twice.Key}";
        foreach (var (day, quest) in quests.Chunk(2).Index())
            if (What(quest[0]) == What(quest[^1])) yield return $"day {day + 1} brings the same quest twice";
        foreach (var quest in quests)
            foreach (var fault in Faults(quest, root)) yield return $"the daily quest {Id(quest)}: {fault}";
    }

    private static IEnumerable<string> OfEvents(Dictionary<string, JObject> quests, string root)
    {
        foreach (var missing in FirstEvents.Except(quests.Keys)) yield return $"the event quest {missing} is missing";
        var queues = $"{JObject.Parse(File.ReadAllText(Path.Combine(root, "content", "AdsConfig.json")))["data"]!["ItemQueue"]}".Split('|');
        foreach (var missing in queues.SelectMany(static queue => queue.Split(',')).Except(quests.Keys))
            yield return $"the event quest {missing} is queued, but missing";
        if (queues.Any(static queue => queue.Split(',').Length < QueueLength)) yield return $"a slot takes turns with fewer than {QueueLength} event quests";
        foreach (var (id, quest) in quests)
        {
            if ($"{quest["itemID"]}" != id) yield return $"the event quest {id} calls itself {quest["itemID"]}";
            if (TypeOf(quest) is not (Kind.LEVEL or Kind.BOUNS)) yield return $"the event quest {id} asks for what events don't count";
            if (quest["CD"]?.Value<int>() is not (> 0 and <= LongestEvent)) yield return $"the event quest {id} has no fit time";
            if ($"{quest["ButtonText"]}" == "") yield return $"the button of the event quest {id} says nothing";
            foreach (var fault in Faults(quest, root)) yield return $"the event quest {id}: {fault}";
        }
    }

    private static IEnumerable<string> Faults(JObject quest, string root)
    {
        if (!Enum.IsDefined(TypeOf(quest))) yield return $"nobody counts {quest["itemType"]}";
        // Its texts speak of many.
        if (Aim(quest) < 2) yield return $"{Aim(quest)} is no aim";
        var picture = TypeOf(quest) == Kind.COMBO ? $"{ComboOf(quest)}" : $"{TypeOf(quest)}";
        if (!File.Exists(Path.Combine(root, "content", "Activitys", picture + ".png"))) yield return $"the picture {picture} is missing";
        var texts = File.ReadAllText(Path.Combine(root, "content", "config", "EN_Google Sheets.json"));
        foreach (var kind in new[] { "Des", "FinishItemNotice" })
            if (!texts.Contains($"\"{TextOf(quest)}_{kind}{(TypeOf(quest) == Kind.COMBO ? (int)ComboOf(quest) + 1 : "")}\""))
                yield return $"{TextOf(quest)}_{kind} has no text";
        foreach (var reward in $"{quest["reward"]}".Split('|'))
            if (reward.Split(',') is not [var id, var count] || id is not ("0" or "1" or "2" or "3" or "5" or "6" or "7")
                || !int.TryParse(count, CultureInfo.InvariantCulture, out var number) || number <= 0)
                yield return $"\"{reward}\" is no reward";
    }

    private static int Coins(JObject quest) =>
        $"{quest["reward"]}".Split('|').Where(static reward => reward.StartsWith("0,"))
            .Sum(static reward => int.Parse(reward[2..], CultureInfo.InvariantCulture));

    private static string What(JObject quest) => TypeOf(quest) == Kind.COMBO ? $"{Kind.COMBO} {ComboOf(quest)}" : $"{TypeOf(quest)}";
    private static string TextOf(JObject quest) =>
        TypeOf(quest) switch { Kind.LEVEL => "Quest_Lv", Kind.COMBO => "Quest_Cb", Kind.SCORE => "Quest_Flo", _ => "Quest_Bonus" };
    private static Kind TypeOf(JObject quest) => (Kind)(quest["itemType"]?.Value<int>() ?? 0);
    private static Combo ComboOf(JObject quest) => (Combo)(quest["ComboName"]?.Value<int>() ?? 0);
    private static int Id(JObject quest) => int.Parse($"{quest["itemID"]}", CultureInfo.InvariantCulture);
    private static int Aim(JObject quest) => quest["totalSubTaskCount"]?.Value<int>() ?? 0;

    private static T Read<T>(string root, string table) =>
        JsonConvert.DeserializeObject<T>(File.ReadAllText(Path.Combine(root, "content", "config", table + ".json")))!;
}

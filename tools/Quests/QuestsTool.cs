using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Quillet.Game.Const;

namespace Quillet.Tools.Quests;

/// <summary>
/// Generates the tables of quests: chains and event quests from quests.txt, daily ones from <see cref="DailyQuests"/>. Quests of the types LEVEL, COMBO,
/// SCORE and BOUNS exist so far. Their pictures have the same names.
/// </summary>
internal static class QuestsTool
{
    private const string Source = "tools/Quests/quests.txt", Target = "content/config";

    /// <summary>How many quests are added to the end of each chain. Their goals rise by a fixed step.</summary>
    private const int AddedQuests = 20;

    public static int Run(string[] _)
    {
        // The first word of each line says what the others are.
        var lines = File.ReadLines(Source).Where(static line => line.Length > 0 && line[0] != '#')
            .Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToLookup(static line => line[0], static line => line[1..]);
        var rewards = lines["rewards"].Single().Concat(Enumerable.Repeat(lines["then"].Single().Single(), AddedQuests)).ToArray();
        var chains = lines["chain"].Select(chain => $"[\n{Join(CreateChain(chain, rewards))}\n]");
        Write("Quests", $"[\n{string.Join(",\n", chains)}\n]\n");
        var events = lines["event"].Select(static row => $"\"{row[0]}\":{CreateEvent(row).ToString(Formatting.None)}");
        Write("EventEasy", "{\n" + string.Join(",\n", events) + "\n}\n");
        Write("DailyQuestEasy", $"[\n{Join(DailyQuests.All)}\n]\n");
        return 0;
    }

    /// <summary>Creates the JSON of a quest. Properties that are left out are 0 or empty in the game.</summary>
    public static JObject CreateQuest(int id, string type, string combo, int goal, string reward)
    {
        var quest = new JObject { ["itemID"] = $"{id}", ["itemType"] = (int)Enum.Parse<EventQuestType>(type) };
        if (combo != "") quest["ComboName"] = (int)Enum.Parse<Combo>(combo);
        quest["totalSubTaskCount"] = goal;
        quest["reward"] = reward;
        return quest;
    }

    /// <param name="chain">What the quests count, the name of the combo if they count combos, the goals, and the step for the added goals.</param>
    private static IEnumerable<JObject> CreateChain(string[] chain, string[] rewards)
    {
        var combo = chain[0] == nameof(EventQuestType.COMBO) ? chain[1] : "";
        var goals = chain[(combo == "" ? 1 : 2)..^1].Select(ParseNumber).ToList();
        for (var i = 0; i < AddedQuests; i++) goals.Add(goals[^1] + ParseNumber(chain[^1]));
        return goals.Select((goal, index) => CreateQuest(index + 1, chain[0], combo, goal, rewards[index]));
    }

    /// <param name="row">The id, what the quest counts, the goal, the duration in hours, and the reward.</param>
    private static JObject CreateEvent(string[] row)
    {
        var (id, type, goal, hours, reward) = (row[0], row[1], row[2], row[3], row[4]);
        var quest = CreateQuest(ParseNumber(id), type, "", ParseNumber(goal), reward);
        quest["CD"] = ParseNumber(hours) * 60;
        quest["ButtonText"] = "Play";
        return quest;
    }

    private static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static string Join(IEnumerable<JObject> quests) => string.Join(",\n", quests.Select(static quest => quest.ToString(Formatting.None)));

    private static void Write(string name, string text)
    {
        var path = Path.Combine(Target, name + ".json");
        File.WriteAllText(path, text);
        Console.WriteLine(path);
    }
}

internal enum Combo { Good, Great, Excellent, Amazing, Unbelievable, Outstanding }

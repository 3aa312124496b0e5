using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Tools.Quests;

/// <summary>Makes the tables of quests: chains and events from quests.txt, daily ones by a plan.</summary>
internal static class QuestsTool
{
    private const string Source = "tools/Quests/quests.txt", Target = "content/config";
    /// <summary>How many quests a chain has behind those that are written down.</summary>
    private const int More = 20;

    public static int Run(string[] _)
    {
        var lines = File.ReadLines(Source).Where(static line => line.Length > 0 && line[0] != '#')
            .Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToLookup(static line => line[0], static line => line[1..]);
        var rewards = lines["rewards"].Single().Concat(Enumerable.Repeat(lines["then"].Single().Single(), More)).ToArray();
        Write("Quests", "[\n" + string.Join(",\n", lines["chain"].Select(chain => $"[\n{Join(Chain(chain, rewards))}\n]")) + "\n]\n");
        Write("EventEasy", "{\n" + string.Join(",\n", lines["event"].Select(static row => $"\"{row[0]}\":{Event(row).ToString(Formatting.None)}")) + "\n}\n");
        Write("DailyQuestEasy", $"[\n{Join(DailyQuests.All)}\n]\n");
        return 0;
    }

    /// <summary>A quest as the game reads it. What is left out is 0 or empty there.</summary>
    public static JObject Quest(int id, string type, string combo, int aim, string reward)
    {
        var quest = new JObject { ["itemID"] = $"{id}", ["itemType"] = (int)Enum.Parse<Kind>(type) };
        if (combo != "") quest["ComboName"] = (int)Enum.Parse<Combo>(combo);
        quest["totalSubTaskCount"] = aim;
        quest["reward"] = reward;
        return quest;
    }

    private static IEnumerable<JObject> Chain(string[] chain, string[] rewards)
    {
        var combo = chain[0] == nameof(Kind.COMBO) ? chain[1] : "";
        var aims = chain[(combo == "" ? 1 : 2)..^1].Select(Number).ToList();
        for (var i = 0; i < More; i++) aims.Add(aims[^1] + Number(chain[^1]));
        return aims.Select((aim, place) => Quest(place + 1, chain[0], combo, aim, rewards[place]));
    }

    private static JObject Event(string[] row)
    {
        var quest = Quest(Number(row[0]), row[1], "", Number(row[2]), row[4]);
        quest["CD"] = Number(row[3]) * 60;
        quest["ButtonText"] = "Play";
        return quest;
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static string Join(IEnumerable<JObject> quests) => string.Join(",\n", quests.Select(static quest => quest.ToString(Formatting.None)));

    private static void Write(string name, string text)
    {
        var path = Path.Combine(Target, name + ".json");
        File.WriteAllText(path, text);
        Console.WriteLine(path);
    }
}

/// <summary>What quests count, by the game's numbers.</summary>
internal enum Kind { LEVEL = 1, COMBO, SCORE, BOUNS }

internal enum Combo { Good, Great, Excellent, Amazing, Unbelievable, Outstanding }

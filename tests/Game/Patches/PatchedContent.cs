using Newtonsoft.Json.Linq;
using Quillet.Tests.Content;

namespace Quillet.Tests;

/// <summary>The game's content as it ships, but for one of its files, or one of its settings, such as the public key of a maker of patches.</summary>
internal static class PatchedContent
{
    public static string Create(string folder, string publicKey) => Create(folder, "PatchKey", publicKey);

    public static string Create(string folder, string setting, string value) => Create(folder, "config", "settings.json", settings => settings[setting] = value);

    /// <summary>A level race runs in each week, whatever takes turns in those that ship. Its steps are 5 and 10 wins, for 20 and 30 coins.</summary>
    public static string WithRaces(string folder) => Create(folder, "service", "activities.json", static plan =>
    {
        (plan["Turns"], plan["Holidays"]) = (new JArray("Level"), new JArray());
        plan["Activities"]!["Level"]!["gearItems"] = JArray.Parse("""
            [{ "gearType": 1, "gear": 5, "gearReward1": 0, "gearReward1Num": 20, "gearReward2": -1 }, { "gearType": 2, "gear": 10, "gearReward1": 0, "gearReward1Num": 30, "gearReward2": -1 }]
            """);
    });

    /// <summary>The service changes the gardens for everybody.</summary>
    public static string WithGardens(string folder, string changes) =>
        Create(folder, "service", "gardens.json", plan => plan["Groups"]![0]!["Changes"] = JObject.Parse(changes));

    /// <summary>Puts it into a folder: all but that file by links.</summary>
    private static string Create(string folder, string part, string file, Action<JObject> change)
    {
        var (content, shipped) = (Path.Combine(folder, "content"), Path.Combine(ContentTests.Root, "content"));
        if (Directory.Exists(content)) return content;
        Link(shipped, content, but: part);
        Link(Path.Combine(shipped, part), Path.Combine(content, part), but: file);
        var changed = JObject.Parse(File.ReadAllText(Path.Combine(shipped, part, file)));
        change(changed);
        File.WriteAllText(Path.Combine(content, part, file), changed.ToString());
        return content;
    }

    private static void Link(string from, string to, string but)
    {
        Directory.CreateDirectory(to);
        foreach (var entry in new DirectoryInfo(from).EnumerateFileSystemInfos().Where(entry => entry.Name != but))
        {
            var link = Path.Combine(to, entry.Name);
            if (entry is DirectoryInfo) Directory.CreateSymbolicLink(link, entry.FullName);
            else File.CreateSymbolicLink(link, entry.FullName);
        }
    }
}

using Newtonsoft.Json.Linq;
using Quillet.Tests.Content;

namespace Quillet.Tests;

/// <summary>Creates folders with the shipped content of the game in which one file or setting is changed.</summary>
internal static class PatchedContent
{
    /// <summary>Sets the public key with which patches are verified.</summary>
    public static string Create(string folder, string publicKey) => Create(folder, "PatchKey", publicKey);

    public static string Create(string folder, string setting, string value) =>
        Create(folder, "config", "settings.json", settings => settings[setting] = value);

    /// <summary>A level race runs every week. Its steps are at 5 and 10 wins, and bring 20 and 30 coins.</summary>
    public static string WithRaces(string folder) => Create(folder, "service", "activities.json", static activities =>
    {
        activities["Turns"] = new JArray("Level");
        activities["Holidays"] = new JArray();
        activities["Activities"]!["Level"]!["gearItems"] = JArray.Parse("""
            [{ "gearType": 1, "gear": 5, "gearReward1": 0, "gearReward1Num": 20, "gearReward2": -1 },
             { "gearType": 2, "gear": 10, "gearReward1": 0, "gearReward1Num": 30, "gearReward2": -1 }]
            """);
    });

    /// <summary>The service sends changed values of the gardens to all players.</summary>
    public static string WithGardens(string folder, string changes) =>
        Create(folder, "service", "gardens.json", gardens => gardens["Groups"]![0]!["Changes"] = JObject.Parse(changes));

    /// <summary>Creates the content in a folder. Only the changed file is a copy, all others are links.</summary>
    private static string Create(string folder, string subfolder, string file, Action<JObject> change)
    {
        var content = Path.Combine(folder, "content");
        var shippedContent = Path.Combine(ContentTests.Root, "content");
        if (Directory.Exists(content)) return content;
        Link(shippedContent, content, except: subfolder);
        Link(Path.Combine(shippedContent, subfolder), Path.Combine(content, subfolder), except: file);
        var changedFile = JObject.Parse(File.ReadAllText(Path.Combine(shippedContent, subfolder, file)));
        change(changedFile);
        File.WriteAllText(Path.Combine(content, subfolder, file), changedFile.ToString());
        return content;
    }

    private static void Link(string from, string to, string except)
    {
        Directory.CreateDirectory(to);
        foreach (var entry in new DirectoryInfo(from).EnumerateFileSystemInfos().Where(entry => entry.Name != except))
        {
            var link = Path.Combine(to, entry.Name);
            if (entry is DirectoryInfo) Directory.CreateSymbolicLink(link, entry.FullName);
            else File.CreateSymbolicLink(link, entry.FullName);
        }
    }
}

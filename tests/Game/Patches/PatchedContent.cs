using Newtonsoft.Json.Linq;
using Quillet.Tests.Content;

namespace Quillet.Tests;

/// <summary>The game's content as it ships, but for one of its settings, such as the public key of a maker of patches.</summary>
internal static class PatchedContent
{
    /// <summary>Puts it into a folder: all but the settings by links.</summary>
    public static string Make(string folder, string publicKey) => Make(folder, "PatchKey", publicKey);

    public static string Make(string folder, string setting, string value)
    {
        var (content, shipped) = (Path.Combine(folder, "content"), Path.Combine(ContentTests.Root, "content"));
        Link(shipped, content, but: "config");
        Link(Path.Combine(shipped, "config"), Path.Combine(content, "config"), but: "settings.json");
        var settings = JObject.Parse(File.ReadAllText(Path.Combine(shipped, "config", "settings.json")));
        settings[setting] = value;
        File.WriteAllText(Path.Combine(content, "config", "settings.json"), settings.ToString());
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

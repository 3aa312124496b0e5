using Newtonsoft.Json;

namespace Quillet.Service;

/// <summary>Reads the names that computer players can have.</summary>
internal static class ComputerPlayerNames
{
    public const string FileName = "../config/names.json";

    /// <summary>Returns all names in the order of the file, which groups them under several keys.</summary>
    public static string[] Read(GameService service)
    {
        var namesByKey = service.Content.Read(FileName, JsonConvert.DeserializeObject<Dictionary<string, string[]>>);
        return [.. namesByKey.Values.SelectMany(static names => names)];
    }

    /// <summary>Returns all names in a random order, which only depends on the seed.</summary>
    public static string[] ReadShuffled(GameService service, int seed)
    {
        var names = Read(service);
        new Random(seed).Shuffle(names);
        return names;
    }
}

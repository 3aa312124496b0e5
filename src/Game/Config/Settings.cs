using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Hosts, addresses, ids and keys that a maker of the game fills in: content/config/settings.json.</summary>
public static class Settings
{
    private static readonly PerStage<Dictionary<string, string>> values = new(static () =>
        JsonConvert.DeserializeObject<Dictionary<string, string>>(Stage.Bundles.Load("config/settings")?.Text("settings") ?? "{}") ?? []);

    /// <summary>Once, on the main thread: any thread may ask for them later.</summary>
    public static void Read() => _ = values.Value;

    /// <summary>Empty when it isn't set: what needs it is then not available.</summary>
    public static string Get(string name) => values.Value.GetValueOrDefault(name, "");
}

using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillet.Game;

/// <summary>Hosts, addresses, ids and keys that a maker of the game fills in: content/config/settings.json.</summary>
public static class Settings
{
    private static readonly string[] names =
    [
        "ApiHost", "CloudHost", "FileHost", "PatchKey", "PrivacyPage", "TermsPage", "SupportEmail", "CommunityPage", "SharePage", "StorePage", "SiblingPage", "SiblingId",
        "TransferPage", "AdPauseMinutes", "AdBanner", "PackageId", "AppId", "StatisticsHost", "StatisticsSecret", "AttributionKey", "AttributionKitKey", "CampaignIds",
        "DesKey", "DesServerKey", "OldStoreSalt", "OldStoreKeySalt", "BundleHost", "PictureHost",
    ];

    private static readonly PerStage<Dictionary<string, string>> values = new(Load);

    /// <summary>Once, on the main thread: any thread may ask for them later.</summary>
    /// <exception cref="SettingsException">Without them the game can't start.</exception>
    public static void Read() => _ = values.Value;

    /// <summary>Empty when it isn't set: what needs it is then not available.</summary>
    public static string Get(string name) => values.Value.GetValueOrDefault(name, "");

    private static Dictionary<string, string> Load()
    {
        if (Stage.Bundles.Load("config/settings")?.Path("settings") is not { } file) return [];
        try
        {
            var read = JObject.Parse(File.ReadAllText(file)).Properties().ToDictionary(static setting => setting.Name, static setting => $"{setting.Value}");
            // What it means would count as left out.
            foreach (var stranger in read.Keys.Except(names)) Log.Warn($"{file}: nothing is called \"{stranger}\"");
            return read;
        }
        catch (JsonException error) { throw new SettingsException($"{file} can't be read: {error.Message}"); }
    }
}

/// <summary>The settings have a slip. The message is one line that names their file.</summary>
public sealed class SettingsException(string message) : Exception(message);

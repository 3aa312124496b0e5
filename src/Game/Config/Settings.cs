using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Quillet.Game;

/// <summary>
/// Hosts, addresses, ids and keys that the game's maker fills in. They are stored and explained in content/config/settings.json. If a setting is
/// empty, its feature isn't available.
/// </summary>
public static class Settings
{
    private static readonly PerStage<Dictionary<string, string>> Values = new(Load);

    public static string ApiHost => Get();
    public static string CloudHost => Get();
    public static string FileHost => Get();
    public static string PatchKey => Get();

    public static string PrivacyPage => Get();
    public static string TermsPage => Get();
    public static string SupportEmail => Get();
    public static string CommunityPage => Get();
    public static string SharePage => Get();
    public static string StorePage => Get();
    public static string SiblingPage => Get();
    public static string SiblingId => Get();
    public static string TransferPage => Get();

    public static string AdPauseMinutes => Get();
    public static string AdBanner => Get();

    public static string PackageId => Get();
    public static string AppId => Get();
    public static string StatisticsHost => Get();
    public static string StatisticsSecret => Get();
    public static string AttributionKey => Get();
    public static string AttributionKitKey => Get();
    public static string CampaignIds => Get();

    public static string DesKey => Get();
    public static string DesServerKey => Get();
    public static string OldStoreSalt => Get();
    public static string OldStoreKeySalt => Get();

    public static string BundleHost => Get();
    public static string PictureHost => Get();

    /// <summary>Reads the settings file. Must be called once on the main thread. After that, any thread can use the settings.</summary>
    /// <exception cref="SettingsException">The file can't be read. The game can't start without it.</exception>
    public static void Read() => _ = Values.Value;

    private static string Get([CallerMemberName] string name = "") => Values.Value.GetValueOrDefault(name, "");

    /// <summary>Reads the settings with System.Text.Json. At this point, that library is already loaded, which shortens the start of the game.</summary>
    private static Dictionary<string, string> Load()
    {
        var settings = new Dictionary<string, string>();
        if (Stage.Bundles.Load("config/settings")?.FindPath("settings") is not { } file) return settings;
        var text = "";
        try
        {
            text = File.ReadAllText(file);
            using var document = JsonDocument.Parse(text, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
            foreach (var setting in document.RootElement.EnumerateObject()) settings[setting.Name] = $"{setting.Value}";
        }
        catch (JsonException error)
        {
            var line = text.Split('\n').ElementAtOrDefault((int)(error.LineNumber ?? 0))?.Trim();
            throw new SettingsException($"{file} can't be read: there is a mistake in line {error.LineNumber + 1}, or right before it: {line}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            throw new SettingsException($"{file} can't be read: {error.Message}");
        }
        // Reports misspelt names, which would otherwise be ignored silently.
        foreach (var name in settings.Keys)
        {
            if (typeof(Settings).GetProperty(name, BindingFlags.Public | BindingFlags.Static) is null)
                Log.Warn($"{file} contains an unknown setting: \"{name}\"");
        }
        return settings;
    }
}

/// <summary>Thrown if the settings can't be read. The message is a single line that names the file.</summary>
public sealed class SettingsException(string message) : Exception(message);

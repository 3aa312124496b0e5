using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Quillet.Game;

/// <summary>
/// Hosts, addresses, ids and keys that a maker of the game fills in: content/config/settings.json, which has a word about each under the
/// same name. Empty where it isn't set: what needs it is then not available.
/// </summary>
public static class Settings
{
    private static readonly PerStage<Dictionary<string, string>> values = new(Load);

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

    /// <summary>Once, on the main thread: any thread may ask for them later.</summary>
    /// <exception cref="SettingsException">Without them the game can't start.</exception>
    public static void Read() => _ = values.Value;

    private static string Get([CallerMemberName] string name = "") => values.Value.GetValueOrDefault(name, "");

    /// <summary>The window's first frame waits for it, so it reads by the parser that pictures have woken already.</summary>
    private static Dictionary<string, string> Load()
    {
        var read = new Dictionary<string, string>();
        if (Stage.Bundles.Load("config/settings")?.FindPath("settings") is not { } file) return read;
        var text = "";
        try
        {
            text = File.ReadAllText(file);
            using var all = JsonDocument.Parse(text, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
            foreach (var setting in all.RootElement.EnumerateObject()) read[setting.Name] = $"{setting.Value}";
        }
        catch (JsonException error)
        {
            var line = text.Split('\n').ElementAtOrDefault((int)(error.LineNumber ?? 0))?.Trim();
            throw new SettingsException($"{file} can't be read: there is a slip in line {error.LineNumber + 1}, or right before it: {line}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            throw new SettingsException($"{file} can't be read: {error.Message}");
        }
        // What it means would count as left out.
        foreach (var name in read.Keys)
            if (typeof(Settings).GetProperty(name, BindingFlags.Public | BindingFlags.Static) is null) Log.Warn($"{file}: nothing is called \"{name}\"");
        return read;
    }
}

/// <summary>The settings have a slip. The message is one line that names their file.</summary>
public sealed class SettingsException(string message) : Exception(message);

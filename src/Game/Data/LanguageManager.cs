using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>The game's texts by key.</summary>
public sealed class LanguageManager : Component
{
    private const string m_LanguageTextAsset = "EN_Google Sheets";
    private const string TileTexts = "Config/Tile/" + Const.LocalLocalizationConfig;

    private static readonly PerStage<Dictionary<string, string>> m_CurrentEntryData = new(static () => []);

    /// <summary>The key itself when there is no text for it.</summary>
    public static string Get(string key) => m_CurrentEntryData.Value.GetValueOrDefault(key, key);
    public static string Get(int id) => Get(id.ToString());

    protected override void OnCreate()
    {
        var texts = m_CurrentEntryData.Value;
        var assets = AppFacade.Instance.GetResourceManager;
        var common = assets.LoadLocalAsset<LanguageDataObject>($"{Const.ConfigBundleFolder}/{m_LanguageTextAsset}", m_LanguageTextAsset);
        foreach (var entry in common?.Data ?? []) texts.TryAdd(entry.Key, WithBreaks(entry.Value));

        var tile = assets.LoadLocalAsset<LocalizationConfig>(TileTexts, Const.LocalLocalizationConfig);
        foreach (var row in tile?.dataList ?? [])
        {
            var key = row.Id.ToString();
            if (texts.ContainsKey(key)) Log.Error("Already has the same key : " + key);
            texts[key] = WithBreaks(row.English);
        }
    }

    /// <summary>The tables write line breaks as a backslash and a letter.</summary>
    private static string WithBreaks(string text) => text.Replace(@"\n", "\n").Replace(@"\r", "\r");
}

/// <summary>The texts of the whole game.</summary>
public sealed class LanguageDataObject
{
    [JsonProperty("dataList")]
    public List<LanguageEntity> Data = [];

    public void Add(string key, string value) => Data.Add(new() { Key = key, Value = value });
}

public sealed class LanguageEntity
{
    public string Key = "";
    public string Value = "";
}

/// <summary>The texts of the tile games, by number.</summary>
public sealed class LocalizationConfig : BaseSheet<LocalizationConfig_Data>;

public sealed class LocalizationConfig_Data : SheetRow
{
    public int Id;
    public string English = "";
}

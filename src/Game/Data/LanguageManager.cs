using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Provides the game's texts by their key.</summary>
public sealed class LanguageManager : Component
{
    private const string TextsTable = "EN_Google Sheets";
    private const string TileTextsBundle = "Config/Tile/" + Const.LocalLocalizationConfig;

    private static readonly PerStage<Dictionary<string, string>> Texts = new(static () => []);

    /// <summary>Returns the text for a key. If there is none, returns the key itself.</summary>
    public static string Get(string key) => Texts.Value.GetValueOrDefault(key, key);

    public static string Get(int id) => Get(id.ToString());

    protected override void OnCreate()
    {
        var texts = Texts.Value;
        var assets = AppFacade.Instance.GetResourceManager;
        var wordGameTexts = assets.LoadLocalAsset<LanguageDataObject>($"{Const.ConfigBundleFolder}/{TextsTable}", TextsTable);
        foreach (var entry in wordGameTexts?.Entries ?? []) texts.TryAdd(entry.Key, ReplaceLineBreaks(entry.Value));

        var puzzleGameTexts = assets.LoadLocalAsset<LocalizationConfig>(TileTextsBundle, Const.LocalLocalizationConfig);
        foreach (var row in puzzleGameTexts?.dataList ?? [])
        {
            var key = row.Id.ToString();
            if (texts.ContainsKey(key)) Log.Error("Already has the same key : " + key);
            texts[key] = ReplaceLineBreaks(row.English);
        }
    }

    /// <summary>Replaces "\n" and "\r", which the tables contain as two characters, by real line breaks.</summary>
    private static string ReplaceLineBreaks(string text) => text.Replace(@"\n", "\n").Replace(@"\r", "\r");
}

/// <summary>The table of the game's texts.</summary>
public sealed class LanguageDataObject
{
    [JsonProperty("dataList")]
    public List<LanguageEntity> Entries = [];

    public void Add(string key, string value) => Entries.Add(new() { Key = key, Value = value });
}

public sealed class LanguageEntity
{
    public string Key = "";
    public string Value = "";
}

/// <summary>The table with the texts of the puzzle games. The keys are numbers.</summary>
public sealed class LocalizationConfig : BaseSheet<LocalizationConfig_Data>;

public sealed class LocalizationConfig_Data : SheetRow
{
    public int Id;
    public string English = "";
}

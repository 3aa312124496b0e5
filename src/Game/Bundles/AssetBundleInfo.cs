namespace Quillet.Game;

/// <summary>A set of bundles: its version, and what each of them holds by its name.</summary>
public sealed class AssetBundleInfo
{
    /// <summary>How the set's own file is called, beside the bundles.</summary>
    public const string FileName = "AssetbundleInfo";

    public int version { get; set; }
    public Dictionary<string, AssetBundleProp> metaData { get; set; } = [];

    /// <summary>That of the bundles on this computer: those that were fetched, else those that the game came with.</summary>
    public static AssetBundleInfo? Local => Read(UPlayerPrefs.savepath + FileName) ?? Read(Path.Combine(Stage.Bundles.Root, "Android", "local", FileName));

    private static AssetBundleInfo? Read(string path)
    {
        try { return File.Exists(path) ? StoredJson.Deserialize<AssetBundleInfo>(File.ReadAllText(path)) : null; }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }
}

/// <summary>Two bundles with the same <see cref="hashCode"/> are the same.</summary>
public sealed class AssetBundleProp
{
    public string hashCode { get; set; } = "";
}

/// <summary>Where the newest set lies.</summary>
public sealed class ServerBundleReturnData
{
    public int code { get; set; }
    public string message { get; set; } = "";
    public ServerBundleResourceConfig? config { get; set; }
}

public sealed class ServerBundleResourceConfig
{
    public int resourcesid { get; set; }
    /// <summary>Ends with a slash.</summary>
    public string url { get; set; } = "";
}

namespace Quillet.Game;

/// <summary>Describes a set of asset bundles. The property names are those of the JSON file.</summary>
public sealed class AssetBundleInfo
{
    /// <summary>The name of the JSON file with this description. It is in the same folder as the bundles.</summary>
    public const string FileName = "AssetbundleInfo";

    public int version { get; set; }

    /// <summary>The bundles of the set, by their names.</summary>
    public Dictionary<string, AssetBundleProp> metaData { get; set; } = [];

    /// <summary>
    /// The description of the bundles on this computer: the downloaded ones, or those that are part of the game if none were downloaded. Null if it can't
    /// be read.
    /// </summary>
    public static AssetBundleInfo? Local =>
        Read(UPlayerPrefs.DownloadFolder + FileName) ?? Read(Path.Combine(Stage.Bundles.Root, "Android", "local", FileName));

    private static AssetBundleInfo? Read(string path)
    {
        try { return File.Exists(path) ? StoredJson.Deserialize<AssetBundleInfo>(File.ReadAllText(path)) : null; }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }
}

/// <summary>Describes a bundle. Bundles with the same <see cref="hashCode"/> have the same content.</summary>
public sealed class AssetBundleProp
{
    public string hashCode { get; set; } = "";
}

/// <summary>The service's response with the location of the newest bundles.</summary>
public sealed class ServerBundleReturnData
{
    public int code { get; set; }
    public string message { get; set; } = "";
    public ServerBundleResourceConfig? config { get; set; }
}

/// <summary>The location of the newest bundles.</summary>
public sealed class ServerBundleResourceConfig
{
    public int resourcesid { get; set; }

    /// <summary>The address of the folder with the bundles for all platforms. It ends with a slash.</summary>
    public string url { get; set; } = "";
}

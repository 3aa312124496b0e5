namespace Quillet.Game;

/// <summary>Lists asset bundles with their version. It is read from a JSON file with the same property names.</summary>
public sealed class AssetBundleInfo
{
    /// <summary>The name of the JSON file that lists the bundles. It is in the same folder as the bundles.</summary>
    public const string FileName = "AssetbundleInfo";

    public int version { get; set; }

    /// <summary>The asset bundles by their names.</summary>
    public Dictionary<string, AssetBundleProp> metaData { get; set; } = [];

    /// <summary>
    /// The list of the bundles on this computer. If none were downloaded, these are the bundles that ship with the game. Null if the list can't be read.
    /// </summary>
    public static AssetBundleInfo? Local =>
        Read(UPlayerPrefs.DownloadFolder + FileName) ?? Read(Path.Combine(Stage.Bundles.Root, "Android", "local", FileName));

    private static AssetBundleInfo? Read(string path)
    {
        try { return File.Exists(path) ? StoredJson.Deserialize<AssetBundleInfo>(File.ReadAllText(path)) : null; }
        catch (Newtonsoft.Json.JsonException) { return null; }
    }
}

/// <summary>An asset bundle. If its <see cref="hashCode"/> changes, the bundle has to be downloaded again.</summary>
public sealed class AssetBundleProp
{
    public string hashCode { get; set; } = "";
}

/// <summary>The service's response with the address of the newest asset bundles.</summary>
public sealed class ServerBundleReturnData
{
    public int code { get; set; }
    public string message { get; set; } = "";
    public ServerBundleResourceConfig? config { get; set; }
}

/// <summary>Contains the address of the newest asset bundles.</summary>
public sealed class ServerBundleResourceConfig
{
    public int resourcesid { get; set; }

    /// <summary>The address of the folder with the asset bundles. It ends with a slash.</summary>
    public string url { get; set; } = "";
}

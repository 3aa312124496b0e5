namespace Quillet.Game;

/// <summary>Loads assets from downloaded bundles: those of an update, or single ones.</summary>
public static class FetchedAssets
{
    private const int TimeOutSeconds = 30;

    /// <summary>Loads an asset from the latest update, or from the game's own bundles if the update doesn't contain it.</summary>
    public static T? LoadHotUPAsset<T>(this ResourceManager assets, string abname, string assetname) where T : class =>
        Read<T>(abname, assetname) ?? assets.LoadLocalAsset<T>(abname, assetname);

    /// <summary>Loads an asset from a bundle on the server, which is downloaded once per version. Calls one of the two callbacks.</summary>
    public static void LoadOnlineAsset<T>(this ResourceManager assets, string abname, string assetname, int version, Action<T> callBack,
        Action<string> errorMessage) where T : class
    {
        var bundle = $"online/{version}/{abname.ToLowerInvariant()}";
        var download = new Download();
        KFDownloadManager.Instance.GetBytes(download, $"{Const.OnLineBundleURL}Android/{bundle}", TimeOutSeconds, bundle);
        assets.StartCoroutine(LoadWhenDownloaded());

        IEnumerator<Wait> LoadWhenDownloaded()
        {
            yield return Wait.For(download);
            if (download.Error is { } error) errorMessage(error);
            else if (Read<T>(bundle, assetname) is { } asset) callBack(asset);
            else errorMessage("request asset is null!");
        }
    }

    /// <summary>Returns null if the asset doesn't exist or is damaged.</summary>
    private static T? Read<T>(string abname, string assetname) where T : class
    {
        if (!Directory.Exists(UPlayerPrefs.DownloadFolder)) return null;
        if (new Bundles(UPlayerPrefs.DownloadFolder).Load(abname)?.FindPath(assetname) is not { } path) return null;
        if (typeof(T) == typeof(Picture)) return Pictures.IsPicture(path) ? Pictures.FromFile(path) as T : null;
        var text = File.ReadAllText(path);
        return text as T ?? ResourceManager.Deserialize<T>(text, abname);
    }
}

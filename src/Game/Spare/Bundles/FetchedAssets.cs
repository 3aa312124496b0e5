namespace Quillet.Game;

/// <summary>Loads assets from downloaded bundles: those of an update, or single ones.</summary>
public static class FetchedAssets
{
    private const int TimeOutSeconds = 30;

    /// <summary>Loads an asset from the latest update, or from the game's own bundles if the update doesn't contain it.</summary>
    public static T? LoadUpdatedAsset<T>(this ResourceManager assets, string bundleName, string assetName) where T : class =>
        ReadAsset<T>(bundleName, assetName) ?? assets.LoadLocalAsset<T>(bundleName, assetName);

    /// <summary>Loads an asset from a bundle on the server, which is downloaded once per version. Calls one of the two callbacks.</summary>
    public static void LoadOnlineAsset<T>(this ResourceManager assets, string bundleName, string assetName, int version, Action<T> onSuccess,
        Action<string> onError) where T : class
    {
        var onlineBundleName = $"online/{version}/{bundleName.ToLowerInvariant()}";
        var download = new Download();
        KFDownloadManager.Instance.GetBytes(download, $"{Const.OnLineBundleURL}Android/{onlineBundleName}", TimeOutSeconds, onlineBundleName);
        assets.StartCoroutine(LoadWhenDownloaded());

        IEnumerator<Wait> LoadWhenDownloaded()
        {
            yield return Wait.For(download);
            if (download.Error is { } error) onError(error);
            else if (ReadAsset<T>(onlineBundleName, assetName) is { } asset) onSuccess(asset);
            else onError("request asset is null!");
        }
    }

    /// <summary>Returns null if the asset doesn't exist or is damaged.</summary>
    private static T? ReadAsset<T>(string bundleName, string assetName) where T : class
    {
        if (!Directory.Exists(UPlayerPrefs.DownloadFolder)) return null;
        var bundle = new Bundles(UPlayerPrefs.DownloadFolder).Load(bundleName);
        if (bundle?.FindPath(assetName) is not { } path) return null;
        if (typeof(T) == typeof(Picture)) return Pictures.IsPicture(path) ? Pictures.FromFile(path) as T : null;
        var text = File.ReadAllText(path);
        return text as T ?? ResourceManager.Deserialize<T>(text, bundleName);
    }
}

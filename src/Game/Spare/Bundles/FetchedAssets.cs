namespace Quillet.Game;

/// <summary>Assets of bundles that came after the game: with an update, or one by one.</summary>
public static class FetchedAssets
{
    private const int TimeOut = 30;

    /// <summary>As the latest update has it, or else as the game came with it.</summary>
    public static T? LoadHotUPAsset<T>(this ResourceManager assets, string abname, string assetname) where T : class =>
        Read<T>(abname, assetname) ?? assets.LoadLocalAsset<T>(abname, assetname);

    /// <summary>From a bundle on the web, which is fetched once for each version. One of the two is called.</summary>
    public static void LoadOnlineAsset<T>(this ResourceManager assets, string abname, string assetname, int version, Action<T> callBack,
        Action<string> errorMessage) where T : class
    {
        var (bundle, download) = ($"online/{version}/{abname.ToLowerInvariant()}", new Download());
        KFDownloadManager.Instance.GetBytes(download, $"{Const.OnLineBundleURL}Android/{bundle}", TimeOut, bundle);
        assets.StartCoroutine(Deliver());

        IEnumerator<Wait> Deliver()
        {
            yield return Wait.For(download);
            if (download.Error is { } error) errorMessage(error);
            else if (Read<T>(bundle, assetname) is { } asset) callBack(asset);
            else errorMessage("request asset is null!");
        }
    }

    /// <summary>None if it isn't there, or damaged.</summary>
    private static T? Read<T>(string abname, string assetname) where T : class
    {
        if (!Directory.Exists(UPlayerPrefs.savepath) || new Bundles(UPlayerPrefs.savepath).Load(abname)?.FindPath(assetname) is not { } path) return null;
        if (typeof(T) == typeof(Picture)) return Pictures.IsPicture(path) ? Pictures.FromFile(path) as T : null;
        var text = File.ReadAllText(path);
        return text as T ?? ResourceManager.Deserialize<T>(text, abname);
    }
}

using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Loads assets from the game's bundles, and pictures from the web.</summary>
public sealed class ResourceManager : Component
{
    /// <summary>Addresses with this prefix name a picture in the game's own files.</summary>
    private const string ContentPrefix = "content:";

    /// <summary>On the map, downloaded pictures are released after this many seconds, or when there are more than <see cref="MaxPictures"/>.</summary>
    private const float ReleaseInterval = 60;

    private const int MaxPictures = 30;
    private const int SecondToLastSubWorld = Const.NUM_SUBWORLD - 2;

    /// <summary>Pictures from the web, by address.</summary>
    private readonly Dictionary<string, Picture> downloadedPictures = [];

    private float timeSinceRelease;

    /// <summary>
    /// Loads an asset; null if it doesn't exist. <typeparamref name="T"/> may be a text, a <see cref="Picture"/>, a <see cref="Model"/>, a node that is
    /// created from a registered template, or any type that is read from JSON.
    /// </summary>
    /// <param name="bundleName">The bundle's name, in upper or lower case.</param>
    /// <param name="assetName">The asset's name, in its exact case.</param>
    public T? LoadLocalAsset<T>(string bundleName, string assetName) where T : class
    {
        if (Stage.Bundles.Load(bundleName) is not { } bundle || !bundle.Has(assetName)) return null;
        if (typeof(T) == typeof(Picture)) return Stage.Pictures[GetPictureName(bundleName, assetName)] as T;
        if (typeof(T) == typeof(Model)) return Model.Read(bundle.ReadBytes(assetName)!) as T;
        if (bundle.FindTemplate(assetName) is { } template) return template() as T;
        var text = bundle.ReadText(assetName)!;
        return text as T ?? Deserialize<T>(text, bundleName);
    }

    /// <summary>Loads one of the tables that configure the game.</summary>
    public T? LoadSheet<T>(string name) where T : class => LoadLocalAsset<T>($"{Const.ConfigBundleFolder}/{name}", name);

    /// <summary>Releases assets and pictures that the new scene doesn't use.</summary>
    public void Release()
    {
        downloadedPictures.Clear();
        Stage.Bundles.ClearCache();
        CUtils.ClearMemory();
        // Collects garbage now, because the first frame of a scene takes long anyway. Later, a collection might interrupt an animation.
        GC.Collect(generation: 1);
    }

    /// <summary>
    /// Loads a picture and passes it to the callback together with its address. Pictures of the game and those in memory are passed on at once,
    /// others after they have been read or downloaded. If that fails, there is no callback.
    /// </summary>
    /// <param name="useCached">Whether a file from an earlier download is used without downloading the picture again.</param>
    public void LoadTexture(string url, Action<string, Picture>? onLoaded, bool useCached = true)
    {
        if (GetContentName(url) is { } name) InvokeCallback(Stage.Pictures[name]);
        else if (downloadedPictures.TryGetValue(url, out var loaded)) InvokeCallback(loaded);
        else StartCoroutine(XUtils.LoadPicture(url, picture =>
        {
            downloadedPictures.TryAdd(url, picture);
            InvokeCallback(picture);
        }, useCached));

        void InvokeCallback(Picture picture)
        {
            try { onLoaded?.Invoke(url, picture); }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    /// <summary>Preloads a picture that will be shown soon, so that showing it doesn't delay a frame.</summary>
    public void PreloadPicture(string url)
    {
        if (GetContentName(url) is { } name) LandscapePicture.ReadAhead(name);
    }

    /// <summary>Downloads the backgrounds of the present world when the player is near its end, so that they are available offline.</summary>
    public void LoadNextBackGroundTexutre()
    {
        var level = Data.LevelData;
        if (level.UnlockedSubWorld != SecondToLastSubWorld) return;
        var prefix = $"{LevelAssetLoadUtils.GetResourceLocation(level.UnlockedWorld, level.UnlockedSubWorld).LandIndex + 1}_";
        StartCoroutine(DownloadBackgrounds(name => name.StartsWith(prefix)));
    }

    /// <summary>Downloads the backgrounds of the first world and those of locked sub-worlds, so that they are available offline.</summary>
    public void DownloadOfflineBackgrounds() =>
        StartCoroutine(DownloadBackgrounds(static name => name.StartsWith("1_") || name.EndsWith(Const.BackGroundBlurWorldSuffix)));

    /// <summary>Releases pictures from time to time while the player is on the map, where many are shown without a change of scene.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Scenes.Active != SceneNames.Map) return;
        if (timeSinceRelease > ReleaseInterval || downloadedPictures.Count > MaxPictures)
        {
            downloadedPictures.Clear();
            CUtils.ClearMemory();
            timeSinceRelease = 0;
        }
        timeSinceRelease += Stage.Clock.Delta;
    }

    /// <summary>Reads an object from JSON. Logs an error and returns null if the text is damaged.</summary>
    internal static T? Deserialize<T>(string text, string bundleName) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException error)
        {
            KeelLog.Log.Error($"{bundleName} can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Returns the name of a picture in the game's own files; null for a web address.</summary>
    private static string? GetContentName(string url) => url.StartsWith(ContentPrefix) ? url[ContentPrefix.Length..] : null;

    /// <summary>Downloads backgrounds one after the other, except those that the game contains or that were downloaded before.</summary>
    private static IEnumerator<Wait> DownloadBackgrounds(Predicate<string> isWanted)
    {
        foreach (var background in Data.ListBackgroundData?.Backgrounds ?? [])
            if (isWanted(background.Name) && GetContentName(background.Url) is null)
                yield return Wait.For(XUtils.LoadPicture(background.Url, onLoaded: null, useCached: true));
    }

    /// <summary>Returns the name under which the engine finds a picture: "folder/picture". A bundle may also consist of only that file.</summary>
    private static string GetPictureName(string bundleName, string assetName) =>
        Path.GetFileName(bundleName).Equals(assetName, StringComparison.OrdinalIgnoreCase)
            ? bundleName[..^assetName.Length] + assetName
            : $"{bundleName}/{assetName}";
}

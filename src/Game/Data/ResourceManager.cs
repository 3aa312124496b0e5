using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Loads assets from the game's bundles, and pictures from the web.</summary>
public sealed class ResourceManager : Component
{
    /// <summary>An address that begins with this text names a picture in the game's own files.</summary>
    private const string ContentPrefix = "content:";

    // While the map is open, downloaded pictures are released after this many seconds, or if there are more than this.
    private const float ReleaseInterval = 60;
    private const int MaxPictures = 30;

    /// <summary>The downloaded pictures, by their web address.</summary>
    private readonly Dictionary<string, Picture> downloadedPictures = [];

    private float timeSinceRelease;

    // ---- the game's own assets ----

    /// <summary>
    /// Loads an asset. Returns null if it doesn't exist. <typeparamref name="T"/> can be a text, a <see cref="Picture"/>, a <see cref="Model"/>, a registered
    /// type of node, or any type that can be read from JSON.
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

    /// <summary>
    /// Returns the name under which the engine finds a picture, such as "folder/picture". If the bundle's own name ends with the picture's name, the bundle
    /// contains only this picture, and the name isn't added again.
    /// </summary>
    private static string GetPictureName(string bundleName, string assetName) =>
        Path.GetFileName(bundleName).Equals(assetName, StringComparison.OrdinalIgnoreCase)
            ? bundleName[..^assetName.Length] + assetName
            : $"{bundleName}/{assetName}";

    // ---- pictures ----

    /// <summary>
    /// Loads a picture and passes it to the callback, together with its address. The callback runs before this method returns if the picture is in memory
    /// or belongs to the game's files, otherwise after the picture has been read or downloaded. If the picture can't be loaded, the callback isn't called.
    /// </summary>
    /// <param name="useCached">Whether a file from an earlier download is used without downloading the picture again.</param>
    public void LoadTexture(string url, Action<string, Picture>? onLoaded, bool useCached = true)
    {
        if (GetContentName(url) is { } name) InvokeCallback(Stage.Pictures[name]);
        else if (downloadedPictures.TryGetValue(url, out var loaded)) InvokeCallback(loaded);
        else StartCoroutine(XUtils.LoadPicture(url, OnDownloaded, useCached));

        void OnDownloaded(Picture picture)
        {
            downloadedPictures.TryAdd(url, picture);
            InvokeCallback(picture);
        }

        void InvokeCallback(Picture picture)
        {
            try { onLoaded?.Invoke(url, picture); }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    /// <summary>Loads a picture that will be shown soon, so that showing it causes no delay.</summary>
    public void PreloadPicture(string url)
    {
        if (GetContentName(url) is { } name) LandscapePicture.ReadAhead(name);
    }

    /// <summary>Returns the name of a picture in the game's own files; null for a web address.</summary>
    private static string? GetContentName(string url) => url.StartsWith(ContentPrefix) ? url[ContentPrefix.Length..] : null;

    // ---- backgrounds ----

    /// <summary>When the player is near the end of a world, downloads that world's backgrounds, so that they are available offline.</summary>
    public void LoadNextBackGroundTexutre()
    {
        var level = Data.LevelData;
        const int secondToLastSubWorld = Const.NUM_SUBWORLD - 2;
        if (level.UnlockedSubWorld != secondToLastSubWorld) return;
        var location = LevelAssetLoadUtils.GetResourceLocation(level.UnlockedWorld, level.UnlockedSubWorld);
        var prefix = $"{location.LandIndex + 1}_";
        StartCoroutine(DownloadBackgrounds(name => name.StartsWith(prefix)));
    }

    /// <summary>Downloads the backgrounds of the first world and those of locked sub-worlds, so that they are available offline.</summary>
    public void DownloadOfflineBackgrounds() =>
        StartCoroutine(DownloadBackgrounds(static name => name.StartsWith("1_") || name.EndsWith(Const.BackGroundBlurWorldSuffix)));

    /// <summary>Downloads backgrounds one after the other. Skips those that the game contains or has already downloaded.</summary>
    private static IEnumerator<Wait> DownloadBackgrounds(Predicate<string> isWanted)
    {
        foreach (var background in Data.ListBackgroundData?.Backgrounds ?? [])
            if (isWanted(background.Name) && GetContentName(background.Url) is null)
                yield return Wait.For(XUtils.LoadPicture(background.Url, onLoaded: null, useCached: true));
    }

    // ---- releasing memory ----

    /// <summary>Releases assets and pictures that the new scene doesn't use.</summary>
    public void Release()
    {
        downloadedPictures.Clear();
        Stage.Bundles.ClearCache();
        CUtils.ClearMemory();
        // Collects garbage now, because the first frame of a scene takes long anyway. Later, this might interrupt an animation.
        GC.Collect(generation: 1);
    }

    /// <summary>On the map, the player sees many pictures without a change of scene. So old ones are released regularly.</summary>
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
}

namespace Quillet.Game;

// This part loads pictures, which may have to be downloaded.
public sealed partial class ResourceManager
{
    /// <summary>An address that begins with this text names a picture in the game's own files.</summary>
    private const string ContentPrefix = "content:";

    // While the map is open, downloaded pictures are released after this many seconds, or if there are more than this.
    private const float ReleaseInterval = 60;
    private const int MaxPictures = 30;

    /// <summary>The downloaded pictures, by their web address.</summary>
    private readonly Dictionary<string, Picture> downloadedPictures = [];

    private float timeSinceRelease;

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

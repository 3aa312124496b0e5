using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Finds what the game ships by bundle and name, and pictures on the web by their address.</summary>
public sealed class ResourceManager : Component
{
    /// <summary>What the addresses of pictures that the game ships begin with.</summary>
    private const string Shipped = "content:";
    private const float MostSeconds = 60;
    private const int MostPictures = 30;
    private const int LastSubWorldButOne = Const.NUM_SUBWORLD - 2;

    private readonly Dictionary<string, Picture> textures = [];
    private float timer;

    /// <summary>
    /// A text, a picture, a model, a node made anew from its template, or an object read from a text. The case of the asset's name
    /// counts, that of the bundle's doesn't.
    /// </summary>
    public T? LoadLocalAsset<T>(string abname, string assetname) where T : class
    {
        if (Stage.Bundles.Load(abname) is not { } bundle || !bundle.Has(assetname)) return null;
        if (typeof(T) == typeof(Picture)) return Stage.Pictures[PictureName(abname, assetname)] as T;
        if (typeof(T) == typeof(Model)) return Model.Read(bundle.ReadBytes(assetname)!) as T;
        if (bundle.Template(assetname) is { } template) return template() as T;
        var text = bundle.ReadText(assetname)!;
        return text as T ?? Deserialize<T>(text, abname);
    }

    /// <summary>One of the tables that configure the game.</summary>
    public T? LoadSheet<T>(string name) where T : class => LoadLocalAsset<T>($"{Const.ConfigBundleFolder}/{name}", name);

    /// <summary>Gives back what the scene before this one needed. What is on the screen stays.</summary>
    public void Release()
    {
        textures.Clear();
        Stage.Bundles.Release();
        CUtils.ClearMemory();
        // A new scene's first frame is long anyway. Otherwise this pause would come while something moves.
        GC.Collect(1);
    }

    /// <summary>
    /// Brings the picture at the address: at once if it was shown before or is shipped, later if it is on this computer or
    /// can be had from the web, else never.
    /// </summary>
    public void LoadTexture(string url, Action<string, Picture>? callback, bool useCached = true)
    {
        if (ShippedName(url) is { } name) Deliver(Stage.Pictures[name]);
        else if (textures.TryGetValue(url, out var known)) Deliver(known);
        else StartCoroutine(XUtils.LoadPicture(url, picture =>
        {
            textures.TryAdd(url, picture);
            Deliver(picture);
        }, useCached));

        void Deliver(Picture picture)
        {
            try { callback?.Invoke(url, picture); }
            catch (Exception error) { KeelLog.Log.Exception(error); }
        }
    }

    /// <summary>Reads a picture that will be shown soon, so that the game doesn't stop for it then.</summary>
    public void ReadAhead(string url)
    {
        if (ShippedName(url) is { } name) LandscapePicture.ReadAhead(name);
    }

    /// <summary>Downloads the backgrounds of the world that the player has nearly done, to have them without the web too.</summary>
    public void LoadNextBackGroundTexutre()
    {
        var level = Data.LevelData;
        if (level.UnlockedSubWorld != LastSubWorldButOne) return;
        var land = $"{LevelAssetLoadUtils.GetResourceLocation(level.UnlockedWorld, level.UnlockedSubWorld).LandIndex + 1}_";
        StartCoroutine(Download(name => name.StartsWith(land)));
    }

    /// <summary>The same for those that a new player sees first, and for lands that are still closed.</summary>
    public void DownLoadbackGround() => StartCoroutine(Download(static name => name.StartsWith("1_") || name.EndsWith(Const.BackGroundBlurWorldSuffix)));

    /// <summary>A player can stay on the map for long and see many pictures there.</summary>
    protected override void OnUpdate()
    {
        if (Stage.Scenes.Active != SceneNames.Map) return;
        if (timer > MostSeconds || textures.Count > MostPictures)
        {
            textures.Clear();
            CUtils.ClearMemory();
            timer = 0;
        }
        timer += Stage.Clock.Delta;
    }

    /// <summary>An object from a text; none if that is damaged.</summary>
    internal static T? Deserialize<T>(string text, string abname) where T : class
    {
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException error)
        {
            KeelLog.Log.Error($"{abname} can't be read: {error.Message}");
            return null;
        }
    }

    private static string? ShippedName(string url) => url.StartsWith(Shipped) ? url[Shipped.Length..] : null;

    /// <summary>One after the other, those that are on the web and not here yet.</summary>
    private static IEnumerator<Wait> Download(Predicate<string> isWanted)
    {
        foreach (var background in Data.ListBackgroundData?.data ?? [])
            if (isWanted(background.name) && ShippedName(background.url) is null)
                yield return Wait.For(XUtils.LoadPicture(background.url, null, useCached: true));
    }

    /// <summary>A bundle of a single file is named after it, a folder's picture after both.</summary>
    private static string PictureName(string abname, string assetname) =>
        Path.GetFileName(abname).Equals(assetname, StringComparison.OrdinalIgnoreCase)
            ? abname[..^assetname.Length] + assetname
            : $"{abname}/{assetname}";
}

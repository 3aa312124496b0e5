using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Loads assets from the game's bundles, and pictures from the web.</summary>
public sealed partial class ResourceManager : Component
{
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

    /// <summary>Releases assets and pictures that the new scene doesn't use.</summary>
    public void Release()
    {
        downloadedPictures.Clear();
        Stage.Bundles.ClearCache();
        CUtils.ClearMemory();
        // Collects garbage now, because the first frame of a scene takes long anyway. Later, this might interrupt an animation.
        GC.Collect(generation: 1);
    }
}

namespace Quillet.Game.Bowl;

/// <summary>Loads the layouts, models and pictures of the bowl game.</summary>
public static class Tile3dResLoader
{
    /// <summary>Loaded models stay in memory: they are small, and most of them are used in many levels.</summary>
    private static readonly PerStage<Dictionary<string, Model?>> Models = new(static () => []);

    private const string ModelEnding = "_M";

    public static Tile3dLevelData? LoadMap(int level) => AppFacade.Instance.ConfigManager.LoadTile3DLevelMapByLevel(level);

    /// <summary>Returns the model of a kind of tile. Its file may have the ending "_M".</summary>
    public static Model? LoadTileItem(string kind) => LoadModel("Common/" + (HasModelFile(kind) ? kind : kind + ModelEnding));

    /// <summary>Returns the picture of a kind of tile. Kinds that end in "_M" may have that of the kind without this ending.</summary>
    public static Picture? LoadSprite(string kind)
    {
        var hasOwnPicture = HasFile("Icon", kind) || kind.Length <= ModelEnding.Length;
        return LoadPicture(hasOwnPicture ? kind : kind[..^ModelEnding.Length]);
    }

    /// <summary>Loads the model of the bowl or of the invisible walls above it.</summary>
    public static Model LoadSceneModel(string name) => LoadModel(name) ?? throw new FileNotFoundException($"The model 'Tile3D/{name}' is missing");

    public static bool HasModel(string kind) => HasModelFile(kind) || HasModelFile(kind + ModelEnding);

    private static Model? LoadModel(string name)
    {
        if (Models.Value.TryGetValue(name, out var loadedModel)) return loadedModel;
        var model = CommonMethod.Load<Model>("Tile3D/" + name);
        Models.Value[name] = model;
        return model;
    }

    private static Picture? LoadPicture(string name) => CommonMethod.Load<Picture>("Tile3D/Icon/" + name);
    private static bool HasModelFile(string kind) => HasFile("Common", kind);
    private static bool HasFile(string folder, string name) => Stage.Bundles.Load("Tile3D/" + folder)?.Has(name) == true;
}

namespace Quillet.Game.Bowl;

/// <summary>Loads the levels, 3D models and pictures of the bowl game.</summary>
public static class Tile3dResLoader
{
    /// <summary>The models that have been loaded. They stay in memory, because many levels use the same ones.</summary>
    private static readonly PerStage<Dictionary<string, Model?>> Models = new(static () => []);

    private const string ModelEnding = "_M";

    public static Tile3dLevelData? LoadMap(int level) => AppFacade.Instance.ConfigManager.LoadTile3DLevelMapByLevel(level);

    /// <summary>Loads the 3D model for a kind of tile. The name of its file may end in "_M".</summary>
    public static Model? LoadTileItem(string kind) => LoadModel("Common/" + (HasModelFile(kind) ? kind : kind + ModelEnding));

    /// <summary>Loads the picture for a kind of tile. If "duck_M" has no picture, this returns the one for "duck".</summary>
    public static Picture? LoadSprite(string kind)
    {
        var hasOwnPicture = HasFile("Icon", kind) || kind.Length <= ModelEnding.Length;
        return LoadPicture(hasOwnPicture ? kind : kind[..^ModelEnding.Length]);
    }

    /// <summary>Loads the 3D model of the bowl, or of the invisible walls around it.</summary>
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

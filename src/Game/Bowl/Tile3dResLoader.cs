namespace Quillet.Game.Bowl;

/// <summary>Loads the layouts, models and pictures of the bowl game.</summary>
public static class Tile3dResLoader
{
    /// <summary>Loaded models stay in memory: they are small, and most of them are used in many levels.</summary>
    private static readonly PerStage<Dictionary<string, Model?>> models = new(static () => []);

    public static Tile3dLevelData? LoadMap(int level) => AppFacade.Instance.ConfigManager.LoadTile3DLevelMapByLevel(level);

    public static Model? LoadTileItem(string itemId) => Load("Common/" + (HasTileItem(itemId) ? itemId : itemId + "_M"));

    /// <summary>Returns the picture of a kind of tile. Kinds that end in "_M" may have that of the kind without this ending.</summary>
    public static Picture? LoadSprite(string name) => Has("Icon", name) || name.Length < 3 ? LoadSpriteInner(name) : LoadSpriteInner(name[..^2]);

    /// <summary>Loads the model of the bowl or of the invisible walls above it.</summary>
    public static Model LoadSceneModel(string name) => Load(name) ?? throw new FileNotFoundException($"The model 'Tile3D/{name}' is missing");

    public static bool HasModel(string itemId) => HasTileItem(itemId) || HasTileItem(itemId + "_M");

    private static Model? Load(string name)
    {
        if (!models.Value.TryGetValue(name, out var model)) models.Value[name] = model = CommonMethod.Load<Model>("Tile3D/" + name);
        return model;
    }

    private static Picture? LoadSpriteInner(string name) => CommonMethod.Load<Picture>("Tile3D/Icon/" + name);
    private static bool HasTileItem(string itemId) => Has("Common", itemId);
    private static bool Has(string folder, string name) => Stage.Bundles.Load("Tile3D/" + folder)?.Has(name) == true;
}

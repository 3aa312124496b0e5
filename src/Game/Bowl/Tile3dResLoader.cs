namespace Quillet.Game.Bowl;

/// <summary>Finds layouts, models and their pictures by name.</summary>
public static class Tile3dResLoader
{
    /// <summary>All models together are small, and each level needs some of them again.</summary>
    private static readonly PerStage<Dictionary<string, Model?>> models = new(static () => []);

    public static Tile3dLevelData? LoadMap(int level) => AppFacade.Instance.ConfigManager.LoadTile3DLevelMapByLevel(level);

    public static Model? LoadTileItem(string itemId) => Load("Common/" + (HasTileItem(itemId) ? itemId : itemId + "_M"));

    /// <summary>A kind that ends in "_M" may share the picture of the one without.</summary>
    public static Picture? LoadSprite(string name) => Has("Icon", name) || name.Length < 3 ? LoadSpriteInner(name) : LoadSpriteInner(name[..^2]);

    /// <summary>The bowl itself, and the unseen walls above it.</summary>
    public static Model LoadScene(string name) => Load(name) ?? throw new FileNotFoundException($"There is no {name}");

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

using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Reads the levels of the word game. All indices start at 0.</summary>
public static class LevelAssetLoadUtils
{
    /// <exception cref="FileNotFoundException">There is no level file for this sub-world.</exception>
    public static SubWorld GetSubWorld(int worldIndex, int subWorldIndex)
    {
        var text = FindSubWorldText(worldIndex, subWorldIndex)
            ?? throw new FileNotFoundException($"There are no levels of world {worldIndex}, sub-world {subWorldIndex}");
        return new SubWorld(JsonConvert.DeserializeObject<SubWordLayout>(text)!);
    }

    public static GameLevel? GetLevel(int worldIndex, int subWorldIndex, int levelIndex) =>
        GetSubWorld(worldIndex, subWorldIndex).GetGameLevel(levelIndex);

    /// <summary>Returns the text of a sub-world's level file; null if there is no such file.</summary>
    private static string? FindSubWorldText(int worldIndex, int subWorldIndex)
    {
        var location = GetResourceLocation(worldIndex, subWorldIndex);
        var name = string.Format(provider: null, Const.LevelText, location.worldIndex, location.subWorldIndex);
        return AppFacade.Instance.GetResourceManager.LoadLocalAsset<string>($"{Const.LevelFolder}/{name}", name);
    }

    /// <summary>Returns the world and sub-world whose level file is used for this sub-world. Later worlds reuse the files of earlier worlds.</summary>
    internal static WorldResLocation GetResourceLocation(int worldIndex, int subWorldIndex) =>
        Data.MapData?.GetReferenceResWorldLocation(worldIndex, subWorldIndex) ?? new(worldIndex, subWorldIndex);
}

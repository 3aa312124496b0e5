using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>Reads the word game's levels. Everything counts from 0.</summary>
public static class LevelAssetLoadUtils
{
    /// <exception cref="FileNotFoundException">There is no file of that sub-world.</exception>
    public static SubWorld GetSubWorld(int worldIndex, int subWorldIndex)
    {
        var text = GetSubWorldRawData(worldIndex, subWorldIndex)
            ?? throw new FileNotFoundException($"There are no levels of world {worldIndex}, sub-world {subWorldIndex}");
        return new SubWorld(JsonConvert.DeserializeObject<SubWordLayout>(text)!);
    }

    public static GameLevel? GetLevel(int worldIndex, int subWorldIndex, int levelIndex) =>
        GetSubWorld(worldIndex, subWorldIndex).GetGameLevel(levelIndex);

    /// <summary>The file as it is.</summary>
    public static string? GetSubWorldRawData(int worldIndex, int subWorldIndex)
    {
        var place = GetResourceLocation(worldIndex, subWorldIndex);
        var name = string.Format(null, Const.LevelText, place.worldIndex, place.subWorldIndex);
        return AppFacade.Instance.GetResourceManager.LoadLocalAsset<string>($"{Const.LevelFolder}/{name}", name);
    }

    /// <summary>Whose files a sub-world uses: later worlds use those of earlier ones again.</summary>
    internal static WorldResLocation GetResourceLocation(int worldIndex, int subWorldIndex) =>
        Data.MapData?.GetReferenceResWorldLocation(worldIndex, subWorldIndex) ?? new(worldIndex, subWorldIndex);
}

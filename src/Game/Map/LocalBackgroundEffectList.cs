namespace Quillet.Game;

/// <summary>Which background has which effect before it.</summary>
public sealed class LocalBackgroundEffectList
{
    public List<LocalBackgroundEffectData> ListEffect = [];

    /// <summary>Empty when the picture has none.</summary>
    public string GetEffectNameByLevelId(string levelId) => ListEffect.Find(effect => effect.LevelId == levelId)?.EffectName ?? "";
}

public sealed class LocalBackgroundEffectData
{
    /// <summary>The name of a background.</summary>
    public string LevelId = "";
    public string EffectName = "";
}

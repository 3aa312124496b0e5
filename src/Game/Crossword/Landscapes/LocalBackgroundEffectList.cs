namespace Quillet.Game;

/// <summary>Lists which background pictures have an effect in front of them, such as falling snow.</summary>
public sealed class LocalBackgroundEffectList
{
    public List<LocalBackgroundEffectData> ListEffect = [];

    /// <summary>Returns the name of the picture's effect; empty if it has none.</summary>
    public string GetEffectNameByLevelId(string levelId) => ListEffect.Find(effect => effect.LevelId == levelId)?.EffectName ?? "";
}

public sealed class LocalBackgroundEffectData
{
    /// <summary>The name of the background picture.</summary>
    public string LevelId = "";

    public string EffectName = "";
}

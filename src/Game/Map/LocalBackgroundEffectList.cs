namespace Quillet.Game;

/// <summary>Maps background pictures to the effects in front of them.</summary>
public sealed class LocalBackgroundEffectList
{
    public List<LocalBackgroundEffectData> ListEffect = [];

    /// <summary>Returns an empty text if the picture has no effect.</summary>
    public string GetEffectNameByLevelId(string levelId) => ListEffect.Find(effect => effect.LevelId == levelId)?.EffectName ?? "";
}

public sealed class LocalBackgroundEffectData
{
    /// <summary>The name of the background picture.</summary>
    public string LevelId = "";

    public string EffectName = "";
}

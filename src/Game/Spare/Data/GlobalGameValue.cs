namespace Quillet.Game;

/// <summary>A few values that a scene sets for its parts.</summary>
public sealed class GlobalGameValue : Component
{
    public bool isDailyLevel;
    public float gameAniDelayTime;
    public int worldCount;

    /// <summary>That of the loaded scenes, if there is one.</summary>
    public static GlobalGameValue? instance => SceneComponents.Find<GlobalGameValue>();
}

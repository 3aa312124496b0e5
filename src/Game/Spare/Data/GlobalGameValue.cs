namespace Quillet.Game;

/// <summary>Values that a scene shares with its components.</summary>
public sealed class GlobalGameValue : Component
{
    public bool isDailyLevel;
    public float AnimationDelay;
    public int WorldCount;

    /// <summary>The component in the loaded scenes, or null.</summary>
    public static GlobalGameValue? Instance => SceneComponents.Find<GlobalGameValue>();
}

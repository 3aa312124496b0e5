namespace Quillet.Engine;

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad(string name, bool keepsOthers) : IWaitable
{
    /// <summary>The <see cref="Progress"/> at which only the last step remains: building the scene's nodes.</summary>
    public const float ReadyProgress = 0.9f;

    public string Name => name;
    public bool KeepsOthers => keepsOthers;

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>Whether loading stops at <see cref="ReadyProgress"/> until this is set to false.</summary>
    public bool IsHeld { get; set; }

    /// <summary>Whether the scene was loaded or has failed.</summary>
    public bool IsDone { get; internal set; }
}

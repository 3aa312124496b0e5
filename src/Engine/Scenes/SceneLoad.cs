namespace Quillet.Engine;

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad(string name, bool keepsOthers) : IWaitable
{
    /// <summary>The <see cref="Progress"/> at which everything is loaded, and only the scene's nodes must still be created.</summary>
    public const float ReadyProgress = 0.9f;

    public string Name => name;
    public bool KeepsOthers => keepsOthers;

    /// <summary>How much of the scene is loaded, from 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>Whether loading stops at <see cref="ReadyProgress"/> until this is set to false.</summary>
    public bool IsHeld { get; set; }

    /// <summary>Whether loading has ended, successfully or with an error.</summary>
    public bool IsDone { get; internal set; }
}

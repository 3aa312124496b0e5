namespace Quillet.Game;

/// <summary>Nodes and sounds that a scene provides for its buttons and for the shop.</summary>
public sealed class MonoUtils : Component
{
    /// <summary>The component in the loaded scenes, or null.</summary>
    public static MonoUtils? Instance => SceneComponents.Find<MonoUtils>();

    /// <summary>Plays "Hint" when a hint is used.</summary>
    public Animator? HintAnimator { get; init; }

    /// <summary>Creates the effect at the place where coins from the shop arrive.</summary>
    public Func<Node>? CreateShopCoinEffect { get; init; }

    public void StartHint() => HintAnimator?.Play("Hint");

    public void PlayButtonSound() => Sound.Instance?.PlayButton(Sound.Button.Default);
}

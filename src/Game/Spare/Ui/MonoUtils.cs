namespace Quillet.Game;

/// <summary>Nodes and sounds that a scene provides for its buttons and for the shop.</summary>
public sealed class MonoUtils : Component
{
    /// <summary>The component in the loaded scenes, or null.</summary>
    public static MonoUtils? instance => SceneComponents.Find<MonoUtils>();

    /// <summary>Plays "Hint" when a hint is used.</summary>
    public Animator? hintTransform { get; init; }

    /// <summary>Creates the effect at the place where coins from the shop arrive.</summary>
    public Func<Node>? rubypar_shop { get; init; }

    public void StartHint() => hintTransform?.Play("Hint");

    public void PlayButtonSound() => Sound.Instance?.PlayButton(Sound.Button.Default);
}

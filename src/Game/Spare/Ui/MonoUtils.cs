namespace Quillet.Game;

/// <summary>What a scene lends to its buttons and to the shop.</summary>
public sealed class MonoUtils : Component
{
    /// <summary>None where the scene has nothing to lend.</summary>
    public static MonoUtils? instance => SceneComponents.Find<MonoUtils>();

    /// <summary>Plays "Hint" when a hint is used.</summary>
    public Animator? hintTransform { get; init; }
    /// <summary>Makes what is seen where the shop's coins land.</summary>
    public Func<Node>? rubypar_shop { get; init; }

    public void StartHint() => hintTransform?.Play("Hint");

    public void PlayButtonSound() => Sound.instance?.PlayButton(Sound.Button.Default);
}

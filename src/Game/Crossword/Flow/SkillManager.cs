namespace Quillet.Game;

/// <summary>The hint buttons of a play screen.</summary>
public sealed class SkillManager : Component
{
    public SpecificHint specificHint { get; } = new();

    /// <summary>Called at each level's start with the board that the hints work on.</summary>
    public void InitStatus(BaseGame baseGame) { }
}

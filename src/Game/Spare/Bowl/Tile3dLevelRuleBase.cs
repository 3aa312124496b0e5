namespace Quillet.Game.Bowl;

/// <summary>The base of additional rules for a kind of level.</summary>
public class Tile3dLevelRuleBase(Tile3dController controller)
{
    protected Tile3dController Controller { get; } = controller;

    public virtual void Init(Tile3dController level) { }

    /// <summary>Returns whether the rule ends the level.</summary>
    public virtual bool ShouldEndLevel() => false;
}

/// <summary>A normal level, which has no additional rules.</summary>
public sealed class Tile3dLevelNormal(Tile3dController controller) : Tile3dLevelRuleBase(controller);

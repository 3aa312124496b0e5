namespace Quillet.Game.Bowl;

/// <summary>A rule that a kind of level may add to those of the controller.</summary>
public class Tile3dLevelRuleBase(Tile3dController controller)
{
    protected Tile3dController controller { get; } = controller;

    public virtual void Init(Tile3dController level) { }
    /// <summary>Whether it ends the level.</summary>
    public virtual bool LevelFinish() => false;
}

/// <summary>The usual level adds none.</summary>
public sealed class Tile3dLevelNormal(Tile3dController controller) : Tile3dLevelRuleBase(controller);

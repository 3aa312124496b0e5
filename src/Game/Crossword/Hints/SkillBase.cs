namespace Quillet.Game;

/// <summary>The base class of everything that helps the player in a level.</summary>
public abstract class SkillBase : Component;

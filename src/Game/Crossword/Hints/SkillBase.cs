namespace Quillet.Game;

/// <summary>The base class of everything that helps the player in a level, such as hints.</summary>
public abstract class SkillBase : Component;

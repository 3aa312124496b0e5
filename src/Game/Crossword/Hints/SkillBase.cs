namespace Quillet.Game;

/// <summary>Something that helps the player in a level.</summary>
public abstract class SkillBase : Component;

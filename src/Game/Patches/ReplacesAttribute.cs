namespace Quillet.Game;

/// <summary>
/// Marks a static method of a patch that replaces a method of the game. It must have the same parameters and return type. If the game's method
/// isn't static, the object is the first parameter.
/// <code>
/// [Replaces(typeof(LevelMaster), nameof(LevelMaster.Score))]
/// public static int Score(LevelMaster master, string word) => word.Length;
/// </code>
/// </summary>
/// <param name="owner">The type that contains the replaced method.</param>
/// <param name="name">The name of the method, or of a property whose getter or setter is replaced.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReplacesAttribute(Type owner, string name) : Attribute
{
    public Type Owner => owner;
    public string Name => name;
}

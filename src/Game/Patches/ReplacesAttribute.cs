namespace Quillet.Game;

/// <summary>
/// Marks a static method in a patch that replaces a method of the game. Both must have the same parameters and return type. To replace an instance
/// method, add its object as the first parameter:
/// <code>
/// [Replaces(typeof(LevelMaster), nameof(LevelMaster.Score))]
/// public static int Score(LevelMaster master, string word) => word.Length;
/// </code>
/// </summary>
/// <param name="owner">The type that contains the replaced method.</param>
/// <param name="name">The name of the replaced method, or of the property whose getter or setter is replaced.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReplacesAttribute(Type owner, string name) : Attribute
{
    public Type Owner => owner;
    public string Name => name;
}

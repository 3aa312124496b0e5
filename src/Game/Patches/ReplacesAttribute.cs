namespace Quillet.Game;

/// <summary>
/// A static method of a patch that takes the place of one of the game. It gives and takes the same; where that belongs to an
/// object, the object comes first.
/// <code>
/// [Replaces(typeof(LevelMaster), nameof(LevelMaster.Score))]
/// public static int Score(LevelMaster master, string word) => word.Length;
/// </code>
/// </summary>
/// <param name="name">Of a method, or of a property whose reading or setting is replaced.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReplacesAttribute(Type owner, string name) : Attribute
{
    public Type Owner => owner;
    public string Name => name;
}

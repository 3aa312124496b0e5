namespace Quillet.Engine;

/// <summary>
/// A picture by name ("ui/card"), by file or made at run time. It is only a handle: the graphics memory is filled
/// when it is first drawn and given back when nothing shows it any more.
/// </summary>
public sealed class Picture
{
    internal Picture(string name) => Name = name;

    public string Name { get; }
    /// <summary>How large it is when shown as it is, in canvas units.</summary>
    public Vec2 Size { get; internal set; }

    public static implicit operator Picture(string name) => Stage.Pictures[name];
}

namespace Quillet.Engine;

/// <summary>A set of letters, kept as distance fields, so that they are crisp at any size.</summary>
public sealed class Font(string name)
{
    public static readonly Font Regular = new("fredoka-500");
    public static readonly Font Medium = new("fredoka-600");
    public static readonly Font Bold = new("fredoka-700");

    public string Name => name;
}

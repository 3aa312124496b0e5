namespace Quillet.Engine;

public sealed class Bundles(string root)
{
    public string Root => root;
    public static string FindRoot() => "content";
}

namespace Quillet.Desktop;

/// <summary>A small example for each widget, by name. They are the place to look up how a screen is written.</summary>
internal static class Examples
{
    public static IReadOnlyDictionary<string, Func<Node>> All { get; } = new Dictionary<string, Func<Node>>
    {
    };
}

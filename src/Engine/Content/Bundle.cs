namespace Quillet.Engine;

/// <summary>
/// A group of assets that are found by name. An asset is a file, or a method that creates an object. Names are case-sensitive. The extension of a file
/// is only needed if several files have the same name without it.
/// </summary>
public sealed class Bundle
{
    private readonly Dictionary<string, string> paths = [];
    private readonly Dictionary<string, Func<object>> templates;

    internal Bundle(string name, IReadOnlyList<string> files, Dictionary<string, Func<object>> templates)
    {
        Name = name;
        this.templates = templates;
        foreach (var file in files) paths.TryAdd(System.IO.Path.GetFileNameWithoutExtension(file), file);
        AssetNames = [.. paths.Keys.Union(templates.Keys)];
        // Each file is also found by its name with the extension. AssetNames doesn't contain these names, so it lists each file only once.
        foreach (var file in files) paths.TryAdd(System.IO.Path.GetFileName(file), file);
    }

    public string Name { get; }

    /// <summary>The names of all assets, without the extensions of files.</summary>
    public IReadOnlyList<string> AssetNames { get; }

    public bool Has(string asset) => paths.ContainsKey(asset) || templates.ContainsKey(asset);

    /// <summary>Returns the path of the asset's file; null if there is none.</summary>
    public string? FindPath(string asset) => paths.GetValueOrDefault(asset);

    public string? ReadText(string asset) => FindPath(asset) is { } path ? File.ReadAllText(path) : null;
    public byte[]? ReadBytes(string asset) => FindPath(asset) is { } path ? File.ReadAllBytes(path) : null;

    public Func<object>? FindTemplate(string asset) => templates.GetValueOrDefault(asset);

    /// <summary>Calls the method that creates the asset, and returns the new object. Returns null if there is no such method.</summary>
    public object? Create(string asset) => FindTemplate(asset)?.Invoke();
}
